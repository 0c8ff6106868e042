/** Hands a whole HTML document to the system's print dialog. Rejects when there is none. */
export type PrintHtml = (html: string) => Promise<void>;
