/** Only a browser shows the title of a page beside it. */
export const usePageTitle = (_title: string) => undefined;
