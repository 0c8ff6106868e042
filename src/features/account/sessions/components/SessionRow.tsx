/*
 * Draws one open sign-in as a card: an icon, a line with device and browser, a caption with
 * address and date, and at the end either a mark for this device or a button that closes the
 * session. The texts come from deviceLabel, browserLabel and shortDate. The row holds no state and
 * leaves the closing itself to onRevoke.
 */
import Monitor from 'lucide-react-native/icons/monitor';
import Smartphone from 'lucide-react-native/icons/smartphone';
import X from 'lucide-react-native/icons/x';
import { StyleSheet, View } from 'react-native';
import { Card, PressableScale, Text } from '@/ui';
import { colors, font, radius, space, withAlpha } from '@/ui/tokens';
import { browserLabel, deviceLabel, type SignInSession, shortDate } from '../signInSessions';

/**
 * Matched against the finished label, not the user agent, so spelling and capitals have to agree
 * with what deviceLabel returns. "App Kova POS" and "iPad" match; "Mac" and "Equipo 0123abcd" do
 * not and get the monitor.
 */
const HANDHELD = /iPhone|iPad|Android|App Kova/;

type SessionRowProps = { session: SignInSession; disabled: boolean; onRevoke: () => void };

export function SessionRow({ session, disabled, onRevoke }: SessionRowProps) {
  const { isCurrent, ipAddress, createdAt } = session;
  const device = deviceLabel(session);
  // Empty for the app itself and for an unknown browser; the title then drops the dot and shows
  // the device alone.
  const browser = browserLabel(session.userAgent);
  const tint = isCurrent ? colors.accent : colors.textFaint;
  const Glyph = HANDHELD.test(device) ? Smartphone : Monitor;
  return (
    <Card style={styles.row}>
      <View aria-hidden style={[styles.icon, { backgroundColor: withAlpha(tint, 0.14) }]}>
        <Glyph size={20} color={tint} />
      </View>
      <View style={styles.texts}>
        <Text style={styles.device}>{browser ? `${device} · ${browser}` : device}</Text>
        <Text variant="caption" tone="muted">
          {`${isCurrent ? 'Este equipo · ' : ''}${ipAddress || 'sin IP'} · desde ${shortDate(createdAt)}`}
        </Text>
      </View>
      {isCurrent ? (
        <Text variant="caption" tone="accent" style={styles.current}>
          Actual
        </Text>
      ) : (
        <PressableScale
          role="button"
          aria-label={`Cerrar la sesión de ${device}`}
          aria-disabled={disabled}
          disabled={disabled}
          scaleTo={0.9}
          onPress={onRevoke}
          style={[styles.close, disabled && styles.faded]}
        >
          <X size={18} color={colors.danger} />
        </PressableScale>
      )}
    </Card>
  );
}

const styles = StyleSheet.create({
  row: { flexDirection: 'row', alignItems: 'center', gap: space.md },
  icon: {
    width: 44,
    height: 44,
    alignItems: 'center',
    justifyContent: 'center',
    borderRadius: radius.pill,
  },
  texts: { flex: 1, gap: 2 },
  device: { fontWeight: font.weight.medium },
  current: { fontWeight: font.weight.bold },
  close: {
    width: 44,
    height: 44,
    alignItems: 'center',
    justifyContent: 'center',
    borderRadius: radius.pill,
    backgroundColor: withAlpha(colors.danger, 0.12),
  },
  faded: { opacity: 0.5 },
});
