/** A browser decides when the finger lifts, and the panel stands by then. */
export const useTouchShield = () => null;
