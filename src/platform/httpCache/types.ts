export type HttpCache = {
  /** What a request is sent with, so that its answer comes from the service itself. */
  bypass: RequestInit;
};
