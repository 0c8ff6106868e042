/**
 * Builds the notice that a paper waits in another device's print queue.
 */
export const queuedElsewhere = (printerName: string) =>
  `Este equipo no tiene impresora: Queda en la cola de ${printerName}; revisá su estado de impresión.`;
