/*
 * Gathers what the artwork needs, namely the brand, the logo's data and the chosen palette, and
 * shows it in a sheet that can share it. The logo is loaded from the address that the brand
 * provides, so it comes after the brand. The palette is local state and starts at the default
 * whenever the sheet is mounted.
 */
import { useState } from 'react';
import { formatDate } from '@/core/dates/dates';
import type { ServerAmount } from '@/domain/orders/types';
import { ChipGroup } from '@/ui';
import { useBreakpoint } from '@/ui/layout/useBreakpoint';
import { PictureSheet } from '@/ui/share/PictureSheet';
import { CARD_PALETTES, DEFAULT_PALETTE_ID, paletteById } from './cardPalettes';
import { GiftCardArtwork } from './GiftCardArtwork';
import { useGiftCardBrand } from './useGiftCardBrand';
import { useGiftCardImageExport } from './useGiftCardImageExport';
import { useLogoData } from './useLogoData';

const PREVIEW_WIDTH = 420;
/**
 * Taken off the available width before the cap applies: 360 leaves 288 for the preview, while 800
 * would leave 728 and is held at 420.
 */
const PREVIEW_MARGINS = 72;

type GiftCardImageProps = {
  code: string;
  balance: ServerAmount;
  expiresAt: string | null;
  onClose: () => void;
};

export function GiftCardImage({ code, balance, expiresAt, onClose }: GiftCardImageProps) {
  const { width } = useBreakpoint();
  const brand = useGiftCardBrand();
  const { logo, isLoading: isLogoLoading } = useLogoData(brand.logoUrl);
  const [paletteId, setPaletteId] = useState(DEFAULT_PALETTE_ID);
  // The export works through `svgRef`, which points at the very drawing in the preview, so the
  // picture carries the palette that is chosen at that moment.
  const { svgRef, share, isSharing, error } = useGiftCardImageExport();
  return (
    <PictureSheet
      title="Tarjeta para compartir"
      picture={
        <GiftCardArtwork
          ref={svgRef}
          code={code}
          balance={balance}
          businessName={brand.businessName}
          logo={logo}
          expiryLabel={expiresAt && formatDate(expiresAt)}
          storeUrl={brand.storeUrl}
          palette={paletteById(paletteId)}
          width={Math.min(width - PREVIEW_MARGINS, PREVIEW_WIDTH)}
        />
      }
      error={error}
      // Sent too early, the picture would lack the name or the logo.
      isSharing={isSharing || brand.isLoading || isLogoLoading}
      onShare={() => share(code)}
      hint="Se abre la hoja del sistema: WhatsApp, mail, o guardarla en el teléfono para imprimirla."
      onClose={onClose}
    >
      <ChipGroup label="Color" options={CHOICES} value={paletteId} onChange={setPaletteId} />
    </PictureSheet>
  );
}

/**
 * Stands below the component but is set before it first draws, because the module's own code has
 * run by then.
 */
const CHOICES = CARD_PALETTES.map(({ id, label }) => ({ value: id, label }));
