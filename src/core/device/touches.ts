let lastAt = Number.NEGATIVE_INFINITY;

/** When people last touched the screen: what nobody waits for gives way to them. */
export const touches = {
  note() {
    lastAt = performance.now();
  },
  /** For how many milliseconds nobody has. */
  restingFor: () => performance.now() - lastAt,
};
