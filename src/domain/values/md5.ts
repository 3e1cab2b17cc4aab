import { md5 } from '@noble/hashes/legacy.js';
import { bytesToHex, utf8ToBytes } from '@noble/hashes/utils.js';

/** A digest to compare or show, never to protect anything. */
export const md5HashEncode = (text?: string | null): string => (text ? bytesToHex(md5(utf8ToBytes(text))) : '');
