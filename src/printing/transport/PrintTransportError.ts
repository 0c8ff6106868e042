/** Its message is written for the person who prints. */
export class PrintTransportError extends Error {
  override name = 'PrintTransportError';
}

export const failureText = (error: unknown) =>
  error instanceof Error ? error.message : String(error);
