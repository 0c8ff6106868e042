/** The whole number that was typed, 0 when there is none. */
export const typedCount = (text: string) => Number(text.replace(/\..*|\D/g, ''));
