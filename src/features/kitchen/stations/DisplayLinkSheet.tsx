/*
 * Offers a display's address in four ways: as a code to scan, as text to select, through the
 * device's sharing, and by opening it. All four use the same link.url. The sheet keeps no state of
 * its own; opening and closing are handed to the parent.
 */
import ExternalLink from 'lucide-react-native/icons/external-link';
import Share2 from 'lucide-react-native/icons/share-2';
import { StyleSheet, View } from 'react-native';
import { Button, PosBottomSheet, shareText, Text } from '@/ui';
import { useBreakpoint } from '@/ui/layout/useBreakpoint';
import { ScannableCode } from '@/ui/share/ScannableCode';
import { colors, space } from '@/ui/tokens';

/** Whoever has the address sees the station's pickup display. */
export type DisplayLink = { screenId: string; screenName: string; url: string };

type DisplayLinkSheetProps = {
  link: DisplayLink;
  onClose: () => void;
  /**
   * Failing to open the address is the caller's to report; the sheet expects no result.
   */
  onOpen: (url: string) => void;
};

/**
 * Sharing or opening leaves the sheet where it is. It is visible for as long as it is mounted, so
 * onClose has to make the parent stop rendering it.
 */
export function DisplayLinkSheet({ link, onClose, onOpen }: DisplayLinkSheetProps) {
  // In a low window the code stands beside the text and buttons instead of above them.
  const { isLow } = useBreakpoint();
  // Where nothing can take it, the code and the address are still there.
  const share = () => void shareText(link.url).catch(() => undefined);
  return (
    <PosBottomSheet
      visible
      title="Enlace del display"
      description={link.screenName}
      onClose={onClose}
    >
      <View style={isLow && styles.beside}>
        <ScannableCode label={`Código QR del display de ${link.screenName}`} value={link.url} />
        <View style={[styles.column, isLow && styles.fill]}>
          <Text selectable numberOfLines={2} style={styles.centered}>
            {link.url}
          </Text>
          <Text variant="caption" tone="muted" style={styles.centered}>
            Escaneá el código desde la TV o el dispositivo del display, o compartí el enlace.
          </Text>
          <Button
            title="Compartir enlace"
            leading={<Share2 size={18} color={colors.onAccent} />}
            onPress={share}
          />
          <Button
            title="Abrir"
            variant="secondary"
            leading={<ExternalLink size={18} color={colors.text} />}
            onPress={() => onOpen(link.url)}
          />
          <Button title="Cerrar" variant="ghost" onPress={onClose} />
        </View>
      </View>
    </PosBottomSheet>
  );
}

/**
 * In the style list fill comes after column, so side by side its paddingTop of 0 replaces column's
 * space.lg.
 */
const styles = StyleSheet.create({
  // The whole code has to be in sight at once.
  beside: { flexDirection: 'row', alignItems: 'center', gap: space.xl },
  column: { gap: space.md, paddingTop: space.lg },
  fill: { flex: 1, paddingTop: 0 },
  centered: { textAlign: 'center' },
});
