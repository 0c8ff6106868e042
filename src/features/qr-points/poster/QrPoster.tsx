import { StyleSheet, View } from 'react-native';
import { Button, Callout, FormSheet, Text, useSvgPngShare } from '@/ui';
import { useBreakpoint } from '@/ui/layout/useBreakpoint';
import { type QrPosterSubject, qrPosterFileName } from './posterTexts';
import { POSTER_H, POSTER_W, QrPosterArtwork } from './QrPosterArtwork';
import { type QrPosterGate, qrPosterBlock } from './qrPosterBlock';
import { useQrPosterBrand } from './useQrPosterBrand';

const PREVIEW_WIDTH = 280;
const PREVIEW_MARGINS = 120;

type QrPosterProps = {
  url: string;
  subject: QrPosterSubject;
  gate: QrPosterGate;
  onClose: () => void;
};

export function QrPoster({ url, subject, gate, onClose }: QrPosterProps) {
  const businessName = useQrPosterBrand();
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
    <FormSheet title="Cartel para imprimir" onClose={onClose}>
      <View style={styles.preview}>
        <QrPosterArtwork
          ref={svgRef}
          url={url}
          subject={subject}
          businessName={businessName}
          width={Math.min(width - PREVIEW_MARGINS, PREVIEW_WIDTH)}
        />
      </View>
      {block ? (
        <Callout variant="warning" title={block.title} description={block.description} />
      ) : null}
      {error ? (
        <Text tone="danger" aria-live="polite">
          {error}
        </Text>
      ) : null}
      <Button
        title="Compartir o guardar"
        loading={isSharing}
        disabled={block?.isFinal}
        onPress={() => void sharePoster()}
      />
      <Text variant="caption" tone="muted" style={styles.centered}>
        Se abre la hoja del sistema: mandalo a la impresora, por WhatsApp, o guardalo en el teléfono
        para imprimirlo después.
      </Text>
    </FormSheet>
  );
}

const styles = StyleSheet.create({
  preview: { alignItems: 'center' },
  centered: { textAlign: 'center' },
});
