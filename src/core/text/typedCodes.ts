/** Coupons and gift cards have none: people read them aloud in groups. */
export const withoutBlanks = (text: string) => text.replace(/\s/g, '');

/** "7 801234 500048" is how a barcode is printed. A scanner reads its digits alone, and a shop's own label as it is. */
export const barcodeOf = (text: string) =>
  /^[\d\s]*$/.test(text) ? withoutBlanks(text) : text.trim();
