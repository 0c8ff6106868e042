/** Android presses when a key is let go, and no question takes the focus there. */
export const useKeyGuard = () => undefined;
