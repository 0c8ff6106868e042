/** How much faster the clock of the app runs than that of everybody else. */
export const SPEED = 25;
