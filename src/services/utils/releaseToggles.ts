/*
 * Copies the configured toggles once, when the module is first loaded.
 */
import { appconfig } from '@/config/appconfig';

export const transientReleaseToggles = { ...appconfig.transientReleaseToggles };
