/** The server keeps one text with a receipt: "Llegó tarde · Ref: 4711". */
export const receiptNotes = (note: string, reference: string) =>
  [note.trim(), reference.trim() && `Ref: ${reference.trim()}`].filter(Boolean).join(' · ') ||
  undefined;
