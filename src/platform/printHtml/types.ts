/** Hands a whole HTML document to the system's print dialog. Rejects when there is none. */
export type PrintHtml = (html: string) => Promise<void>;

/** Answers the address of a PDF file. Null where the system's print dialog saves the document itself. */
export type HtmlToPdf = (html: string) => Promise<string | null>;
