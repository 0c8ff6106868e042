/*
 * Shows a preview of the printable QR poster in a sheet and shares it as a picture. The artwork is
 * drawn once, and its ref lets the share hook export that same drawing. The gate may yield a
 * block: any block shows a warning, but only a final one disables sharing.
 */
import { usePublicName } from '@/domain/branches/usePublicName';
import { Callout, useSvgPngShare } from '@/ui';
import { useBreakpoint } from '@/ui/layout/useBreakpoint';
import { PictureSheet } from '@/ui/share/PictureSheet';
import { type QrPosterSubject, qrPosterFileName } from './posterTexts';
import { POSTER_H, POSTER_W, QrPosterArtwork } from './QrPosterArtwork';
import { type QrPosterGate, qrPosterBlock } from './qrPosterBlock';

/**
 * A window 360 wide gives a preview of 240; from 400 on it stays at 280.
 */
const PREVIEW_WIDTH = 280;
const PREVIEW_MARGINS = 120;

type QrPosterProps = {
  url: string;
  subject: QrPosterSubject;
  gate: QrPosterGate;
  onClose: () => void;
};

export function QrPoster({ url, subject, gate, onClose }: QrPosterProps) {
  // Sharing shows as busy while the name loads, since the artwork leaves out an empty name.
  const { name, isLoading } = usePublicName();
  const { width } = useBreakpoint();
  const { svgRef, share, isSharing, error } = useSvgPngShare('El cartel');
  const block = qrPosterBlock(gate);
  const sharePoster = () =>
    share({
      fileName: qrPosterFileName(subject),
      dialogTitle: 'Compartir el cartel del QR',
      size: { width: POSTER_W, height: POSTER_H },
    });
  return (
    <PictureSheet
      title="Cartel para imprimir"
      picture={
        <QrPosterArtwork
          ref={svgRef}
          url={url}
          subject={subject}
          businessName={name}
          width={Math.min(width - PREVIEW_MARGINS, PREVIEW_WIDTH)}
        />
      }
      error={error}
      isSharing={isSharing || isLoading}
      disabled={block?.isFinal}
      onShare={() => void sharePoster()}
      hint="Se abre la hoja del sistema: mandalo a la impresora, por WhatsApp, o guardalo en el teléfono para imprimirlo después."
      onClose={onClose}
    >
      {block ? (
        <Callout variant="warning" title={block.title} description={block.description} />
      ) : null}
    </PictureSheet>
  );
}
