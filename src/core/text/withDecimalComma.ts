/** A figure as the service rounded it, the way people here write it: 12.5 gives "12,5". */
export const withDecimalComma = (figure: string | number) => String(figure).replace('.', ',');
