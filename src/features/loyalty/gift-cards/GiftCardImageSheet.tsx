import { sheetOnDemand } from '@/ui';
import { withQrCode } from '@/ui/share/QrCode';

/** Makes a picture of a card, for its holder. Draw it while it is open. */
export const GiftCardImageSheet = sheetOnDemand(
  async () => (await withQrCode(import('./card-image/GiftCardImage'))).GiftCardImage,
);
