/** The installed package holds all code. */
export {};
