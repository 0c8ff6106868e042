import { sheetOnDemand } from '@/ui';

/** Makes a picture of a card, for its holder. Draw it while it is open. */
export const GiftCardImageSheet = sheetOnDemand(
  async () => (await import('./card-image/GiftCardImage')).GiftCardImage,
);
