const LONGEST = 60;

/** Customers of a web store write what they like, and an endless name would hide the order. */
export const guestName = (name: string) => name.slice(0, LONGEST);
