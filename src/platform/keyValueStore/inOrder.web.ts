/** A browser keeps to the order by itself, and a page that is being closed can't wait for the change before. */
export const inOrder = (change: () => Promise<void>) => change();
