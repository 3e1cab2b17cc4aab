/** What an uploaded file is, told by its content: a name or a header may say anything. */

export interface PictureFacts {
  type: 'jpg' | 'png' | 'gif' | 'webp';
  width: number;
  height: number;
}

/** Nothing for whatever is no picture of these kinds; drawings that can hold a script are none. */
export function readPicture(data: Buffer): PictureFacts | undefined {
  try {
    const size = readPng(data) ?? readGif(data) ?? readWebp(data) ?? readJpeg(data);
    return size && size.width > 0 && size.height > 0 ? size : undefined;
  } catch (error) {
    // A file that ends too early.
    if (error instanceof RangeError) return undefined;
    throw error;
  }
}

const starts = (data: Buffer, text: string, at = 0): boolean => data.toString('latin1', at, at + text.length) === text;

const readPng = (data: Buffer): PictureFacts | undefined =>
  starts(data, '\x89PNG\r\n\x1a\n')
    ? { type: 'png', width: data.readUInt32BE(16), height: data.readUInt32BE(20) }
    : undefined;

const readGif = (data: Buffer): PictureFacts | undefined =>
  starts(data, 'GIF8') ? { type: 'gif', width: data.readUInt16LE(6), height: data.readUInt16LE(8) } : undefined;

function readWebp(data: Buffer): PictureFacts | undefined {
  if (!starts(data, 'RIFF') || !starts(data, 'WEBP', 8)) return undefined;
  const type = 'webp';
  if (starts(data, 'VP8X', 12)) return { type, width: data.readUIntLE(24, 3) + 1, height: data.readUIntLE(27, 3) + 1 };
  if (starts(data, 'VP8L', 12)) {
    const bits = data.readUInt32LE(21);
    return { type, width: (bits & 0x3fff) + 1, height: ((bits >>> 14) & 0x3fff) + 1 };
  }
  return { type, width: data.readUInt16LE(26) & 0x3fff, height: data.readUInt16LE(28) & 0x3fff };
}

/** The size stands in the frame's header, behind segments of any length. */
function readJpeg(data: Buffer): PictureFacts | undefined {
  if (!starts(data, '\xff\xd8\xff')) return undefined;
  for (let at = 2; ; at += 2 + data.readUInt16BE(at + 2)) {
    const marker = data.readUInt8(at + 1);
    const isFrame = marker >= 0xc0 && marker <= 0xcf && ![0xc4, 0xc8, 0xcc].includes(marker);
    if (isFrame) return { type: 'jpg', width: data.readUInt16BE(at + 7), height: data.readUInt16BE(at + 5) };
  }
}
