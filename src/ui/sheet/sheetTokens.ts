export const SHEET_BG = '#0A0A0A';
/** The fade behind the header band. */
export const SHEET_SCRIM = '#0A0A0A';
/** Input fields placed on a sheet. */
export const SHEET_FIELD = '#161616';
export const SHEET_EDGE = 'rgba(255,255,255,0.07)';

/** The header band without an accessory. */
export const SHEET_HEADER_HEIGHT = 72;

/** How much higher it is for a large figure. */
export const LARGE_FIGURE_ROOM = 16;

/** How far the system's text size may enlarge the texts of the band, whose height is fixed. */
export const HEADER_TEXT_CAP = 1.3;
