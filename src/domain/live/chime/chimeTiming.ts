const CHIME_CLIP_MS = 1150;
const CHIME_GAP_MS = 1850;

/** From the start of one play to the start of the next. */
export const CHIME_CYCLE_MS = CHIME_CLIP_MS + CHIME_GAP_MS;

/** How long a new order asks for attention, by sound and on the screen. */
export const CHIME_WINDOW_MS = 21_000;

export const chimeRepeats = (windowMs = CHIME_WINDOW_MS, cycleMs = CHIME_CYCLE_MS) =>
  cycleMs > 0 ? Math.max(1, Math.ceil(windowMs / cycleMs)) : 1;
