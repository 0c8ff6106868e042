/*
 * Draws one till as a card whose header toggles it and whose details exist only while it is
 * expanded. The parent owns the expanded state, so the row only passes on presses and the measured
 * height of the details. Permissions decide which buttons appear, and the right to close is also
 * handed down to the cash figures. As the details mount on expansion, a collapsed row asks for no
 * figures.
 */
import ChevronDown from 'lucide-react-native/icons/chevron-down';
import Wallet from 'lucide-react-native/icons/wallet';
import { StyleSheet, View } from 'react-native';
import { formatDateTime } from '@/core/dates/dates';
import { formatCLP } from '@/core/money/money';
import { useCan, useCanAny } from '@/core/permissions/grants';
import type { PosSession } from '@/domain/open-till/types';
import { Button, Card, IconTile, Text, tabularNums, useAppColor } from '@/ui';
import { useBreakpoint } from '@/ui/layout/useBreakpoint';
import { Pressable } from '@/ui/motion/Pressable';
import { colors, font, radius, space } from '@/ui/tokens';
import { SessionArqueo } from './SessionArqueo';

type SessionRowProps = {
  session: PosSession;
  /**
   * Already resolved to something readable: the caller falls back to a label made from the session
   * id.
   */
  cashier: string;
  branch: string;
  /** By whose clocks the branch works. */
  zone: string;
  /**
   * Controlled by the page, which keeps a single id, so opening one till closes another.
   */
  isExpanded: boolean;
  onToggle: () => void;
  onCloseSession: () => void;
  onRegisterMovement: () => void;
  /** The figures come late, and move the tills below. */
  onHeight: (height: number) => void;
};

/**
 * The props named here are those the row uses itself. The rest go to the header in one spread, and
 * session is read from the same object for the figures.
 */
export function SessionRow({
  isExpanded,
  onCloseSession,
  onRegisterMovement,
  onHeight,
  ...row
}: SessionRowProps) {
  // Used twice: for the close button, and by SessionArqueo to decide whether it asks for the
  // takings by method.
  const canClose = useCan('POS_CLOSE_SESSION');
  // Either right is enough to offer the button, so the sheet may be opened by someone who holds
  // only one of the two.
  const canMoveCash = useCanAny(['POS_CASH_IN', 'POS_CASH_OUT']);
  return (
    <Card style={styles.card}>
      <RowHeader {...row} isExpanded={isExpanded} />
      {isExpanded ? (
        <View
          onLayout={({ nativeEvent }) => onHeight(nativeEvent.layout.height)}
          style={styles.details}
        >
          {canMoveCash ? (
            <Button title="Registrar movimiento" variant="secondary" onPress={onRegisterMovement} />
          ) : null}
          {canClose ? (
            <Button title="Cerrar caja" variant="danger" onPress={onCloseSession} />
          ) : null}
          {/* Below the buttons, which it would push away from a finger. */}
          <SessionArqueo session={row.session} canClose={canClose} />
        </View>
      ) : null}
    </Card>
  );
}

/**
 * Derived by omission: a new prop of the row reaches the header through the spread unless it is
 * destructured in SessionRow and left out here too.
 */
type RowHeaderProps = Omit<SessionRowProps, 'onCloseSession' | 'onRegisterMovement' | 'onHeight'>;

function RowHeader({ session, cashier, branch, zone, isExpanded, onToggle }: RowHeaderProps) {
  const appColor = useAppColor();
  const { isTablet } = useBreakpoint();
  // The undefined skips the second parameter to reach the zone. Without a zone, a till on an
  // island would show its opening by other clocks than those on its wall.
  const openedAt = formatDateTime(session.openedAt, undefined, zone);
  return (
    <Pressable
      role="button"
      aria-label={`Caja de ${cashier}`}
      aria-expanded={isExpanded}
      onPress={onToggle}
      style={({ pressed }) => [styles.header, pressed && styles.pressed]}
    >
      {/* A phone needs the room for the texts. */}
      {isTablet ? <IconTile icon={Wallet} tint={appColor} /> : null}
      <View style={styles.texts}>
        <Text style={styles.strong}>{cashier}</Text>
        {/* Two texts, so that a line ends between them and not within the date. */}
        <View style={styles.place}>
          <Text variant="caption" tone="muted">{`${branch} · `}</Text>
          <Text variant="caption" tone="muted">{`abierta ${openedAt}`}</Text>
        </View>
      </View>
      <View style={styles.float}>
        <Text variant="caption" tone="faint">
          Fondo
        </Text>
        <Text style={[styles.strong, tabularNums]}>{formatCLP(session.openingFloat)}</Text>
      </View>
      <View style={isExpanded && styles.upsideDown}>
        <ChevronDown size={18} color={colors.textFaint} />
      </View>
    </Pressable>
  );
}

/**
 * The card has no padding of its own, so the pressable header reaches its edges and can be pressed
 * there. The details set theirs, without a top one, as the header already leaves that space.
 */
const styles = StyleSheet.create({
  card: { padding: 0 },
  header: {
    flexDirection: 'row',
    alignItems: 'center',
    gap: space.md,
    padding: space.lg,
    borderRadius: radius.lg,
  },
  pressed: { opacity: 0.8 },
  texts: { flex: 1, minWidth: 0, gap: 2 },
  place: { flexDirection: 'row', flexWrap: 'wrap' },
  strong: { fontWeight: font.weight.bold },
  float: { alignItems: 'flex-end' },
  upsideDown: { transform: [{ rotate: '180deg' }] },
  details: { gap: space.md, padding: space.lg, paddingTop: 0 },
});
