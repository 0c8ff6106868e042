/*
 * Splits the points into pages by the current design and shows one page as a picture to share. The
 * layout from useSheetDesign feeds both the geometry, which decides how many codes fit, and the
 * artwork, so a change of design shows at once and may change the page count. A switch between
 * looking and designing decides what stands under the picture; sharing and page turning are there
 * only while looking.
 */
import Check from 'lucide-react-native/icons/check';
import Palette from 'lucide-react-native/icons/palette';
import { useState } from 'react';
import { StyleSheet, useWindowDimensions, View } from 'react-native';
import { useChangedJustNow } from '@/core/timing/useChangedJustNow';
import { Button, Callout, Text, useSvgPngShare } from '@/ui';
import { PictureSheet } from '@/ui/share/PictureSheet';
import { colors, space } from '@/ui/tokens';
import { DesignWarnings } from '../designer/DesignWarnings';
import { QrSheetDesigner } from '../designer/QrSheetDesigner';
import { QrSheetArtwork } from '../QrSheetArtwork';
import { mobileSheetGeometry } from '../qrSheetGeometry';
import { type QrSheetItem, qrSheetFileName, qrSheetPages } from '../qrSheetPages';
import { useSheetDesign } from '../useSheetDesign';
import { PageTurner } from './PageTurner';

/**
 * Kept free of the window's width, in the same units as the caps below.
 */
const PREVIEW_MARGINS = 160;
const PREVIEW_WIDTH = 260;
const PREVIEW_WIDTH_DESIGNING = 150;
/** Of the window, or the buttons below would be out of sight. */
const PREVIEW_HEIGHT = 0.24;

export type QrBatchProps = {
  items: readonly QrSheetItem[];
  /** Points that were left out, because they take no orders. */
  skipped: number;
  onClose: () => void;
};

export function QrBatchPages({ items, skipped, onClose }: QrBatchProps) {
  const design = useSheetDesign();
  const { layout } = design;
  // Right after a switch, hasJustTurned makes the button set the mode it already has and the
  // designer ignore touches. Without this the second tap of a double tap would switch back, or hit
  // a field that has just moved under the finger.
  const [isDesigning, setDesigning] = useState(false);
  // What stands below the button moves up to it.
  const hasJustTurned = useChangedJustNow(isDesigning);
  // The page last asked for, counted from 0. It may lie past the end once the design changes, so
  // read `page` instead.
  const [chosenPage, setPage] = useState(0);
  const { svgRef, share, isSharing, error } = useSvgPngShare('La hoja');
  const { width, height } = useWindowDimensions();

  // The capital letter matters: JSX takes a lower-case tag for a built-in element, not for a
  // variable.
  const Glyph = isDesigning ? Check : Palette;

  const { pageSize, perPage } = mobileSheetGeometry(layout);
  const pages = qrSheetPages(items, perPage);
  const pageCount = pages.length;
  // If page 3 was chosen and a new layout leaves only 2 pages, this shows page 1. The choice
  // itself stays at 3, so that page comes back if the layout does.
  const page = Math.min(chosenPage, pageCount - 1);
  // The tightest of three limits wins. For an A4 page in a window of 400 × 800, they are 240, 260
  // and about 136 (800 × 0.24 × 210 / 297), so the height decides. Only the ratio of pageSize
  // counts here, not its pixels.
  const previewWidth = Math.min(
    width - PREVIEW_MARGINS,
    isDesigning ? PREVIEW_WIDTH_DESIGNING : PREVIEW_WIDTH,
    (height * PREVIEW_HEIGHT * pageSize.width) / pageSize.height,
  );
  // Shares the page on view and no other, since svgRef points at that drawing alone. The size is
  // the full page's, not the preview's: the artwork's viewBox is in page pixels, so the small
  // preview doesn't limit the picture.
  const sharePage = () =>
    share({
      fileName: qrSheetFileName(page, pageCount),
      dialogTitle: 'Compartir la hoja de QR',
      size: pageSize,
    });

  // The warnings are left out here while designing because QrSheetDesigner shows them itself.
  return (
    <PictureSheet
      title="Imprimir hoja"
      picture={
        <View style={styles.paper}>
          <QrSheetArtwork
            ref={svgRef}
            items={pages[page] ?? []}
            page={page}
            pageCount={pageCount}
            layout={layout}
            width={previewWidth}
          />
        </View>
      }
      error={error}
      isSharing={isSharing}
      disabled={design.isReading}
      shareLabel={pageCount > 1 ? `Compartir esta hoja (${page + 1}/${pageCount})` : undefined}
      onShare={isDesigning ? undefined : () => void sharePage()}
      hint="Se abre la hoja del sistema: mandala a la impresora o guardala para imprimirla después."
      onClose={onClose}
    >
      {isDesigning ? null : (
        <Text variant="caption" tone="muted" style={styles.caption}>
          {pageCount > 1
            ? `Hoja ${page + 1} de ${pageCount}`
            : `${items.length} código(s) en una hoja`}
        </Text>
      )}
      {/* Whoever prints may not be the one who chose the design. */}
      {isDesigning ? null : <DesignWarnings layout={layout} />}
      {design.isFailed ? (
        <Callout
          variant="warning"
          title="No se pudo leer el diseño guardado"
          description="Para no pisarlo, no se puede cambiar hasta leerlo. La hoja sale como la ves acá."
          action={{ label: 'Reintentar', onPress: design.retry }}
        />
      ) : null}
      <Button
        variant="secondary"
        title={isDesigning ? 'Listo' : 'Personalizar diseño'}
        leading={<Glyph size={18} color={design.canChange ? colors.text : colors.textFaint} />}
        disabled={!design.canChange}
        onPress={() => setDesigning(hasJustTurned ? isDesigning : !isDesigning)}
      />
      {isDesigning ? (
        <View style={[styles.designer, { pointerEvents: hasJustTurned ? 'none' : 'auto' }]}>
          <QrSheetDesigner layout={layout} onChange={design.change} />
        </View>
      ) : null}
      {!isDesigning && pageCount > 1 ? (
        <PageTurner page={page} pageCount={pageCount} onTurn={setPage} />
      ) : null}
      {!isDesigning && skipped > 0 ? (
        <Callout
          title={`${skipped} punto(s) pausado(s) quedaron afuera`}
          description="Un QR pausado no toma pedidos: imprimirlo sería pegar un papel muerto."
        />
      ) : null}
    </PictureSheet>
  );
}

const styles = StyleSheet.create({
  // A dark page has an edge, too.
  paper: { borderWidth: 1, borderColor: colors.border },
  caption: { textAlign: 'center' },
  designer: { gap: space.lg },
});
