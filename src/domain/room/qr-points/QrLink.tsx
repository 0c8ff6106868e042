import type { ReactNode } from 'react';
import { StyleSheet, View } from 'react-native';
import { Text } from '@/ui';
import { useBreakpoint } from '@/ui/layout/useBreakpoint';
import { ScannableCode } from '@/ui/share/ScannableCode';
import { space } from '@/ui/tokens';
import { QrDestinationNote } from './QrDestinationNote';

const QR_SIZE = 220;
/** The whole code has to be in sight at once. */
const LOW_QR_SIZE = 180;

type QrLinkProps = {
  url: string;
  /** "la mesa 5" */
  place: string;
  /** Below the link. */
  children?: ReactNode;
};

/** The code of a point as it is printed, with its link and where customers land. */
export function QrLink({ url, place, children }: QrLinkProps) {
  const { isLow } = useBreakpoint();
  return (
    <View style={[styles.content, isLow && styles.beside]}>
      <ScannableCode
        label={`Código QR de ${place}`}
        value={url}
        size={isLow ? LOW_QR_SIZE : QR_SIZE}
      />
      <View style={isLow ? styles.grow : styles.texts}>
        <Text variant="caption" tone="muted" numberOfLines={1} style={!isLow && styles.centered}>
          {url}
        </Text>
        {children}
        <QrDestinationNote />
      </View>
    </View>
  );
}

const styles = StyleSheet.create({
  content: { alignItems: 'center', gap: space.md },
  beside: { flexDirection: 'row', alignItems: 'flex-start', gap: space.xl },
  // Scanners need the white around it.
  texts: { alignSelf: 'stretch', gap: space.md },
  grow: { flex: 1, gap: space.md },
  centered: { textAlign: 'center' },
});
