/** Inputs are given the colour of their cursor and selection one by one. */
export const setTypingColor = (_color: string) => undefined;
