/** Failures before the first byte of a ticket. */
const early = new WeakSet<object>();

/** For what leads to a printer: passes a failure on, and notes that nothing was printed. */
export function failEarly(failure: unknown): never {
  // Desktop shells reject with a bare text.
  const error = typeof failure === 'object' && failure ? failure : new Error(String(failure));
  early.add(error);
  throw error;
}

export const CUT_OFF = 'La app se cerró mientras se imprimía';

/** For people, wherever a print broke off: nothing prints it again by itself. */
export const LOOK_FIRST = 'Puede haber salido: fijate en el papel antes de reimprimir.';

/** Whether a ticket whose print failed may have come out all the same, so that another try could double it. */
export const mayBeOnPaper = (error: unknown) => !early.has(Object(error));
