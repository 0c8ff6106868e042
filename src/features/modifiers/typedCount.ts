/** The digits of what was typed as a number, 0 when there are none. */
export const typedCount = (text: string) => Number(text.replace(/\D/g, ''));
