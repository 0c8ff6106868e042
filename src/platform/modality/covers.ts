let covers = 0;

/** Something lies over the screens. Answers how to take it away. */
export function cover() {
  covers += 1;
  return () => {
    covers -= 1;
  };
}

/** A screen may come to the front, and begin to listen, under what covers it already. */
export const unlessCovered = (handler: () => boolean) => () => covers === 0 && handler();
