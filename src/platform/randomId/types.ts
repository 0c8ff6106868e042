export type RandomIds = {
  /** A random version-4 UUID. */
  create: () => string;
};
