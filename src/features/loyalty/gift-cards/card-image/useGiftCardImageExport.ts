import { useSvgPngShare } from '@/ui';
import { giftCardFileName } from './cardTexts';
import { CARD_H, CARD_W } from './GiftCardArtwork';

export function useGiftCardImageExport() {
  const { share, ...picture } = useSvgPngShare('La tarjeta');
  return {
    ...picture,
    share: (code: string) =>
      void share({
        fileName: giftCardFileName(code),
        dialogTitle: 'Compartir gift card',
        // In the size of the preview, nobody could scan its code.
        size: { width: CARD_W, height: CARD_H },
      }),
  };
}
