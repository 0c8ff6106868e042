/*
 * Shows one account that is still open when the till closes, with its amount and what can be done
 * about it. It can be handed to another till when there are targets, and beside that stands a
 * single button that either charges it or opens its page. The parent owns the expanded and moving
 * states; the card only reports presses.
 */
import { StyleSheet, View } from 'react-native';
import { formatCLP } from '@/core/money/money';
import type { PosSession } from '@/domain/open-till/types';
import { dueOf, isCompletable } from '@/domain/orders/orderActions';
import type { PosOrder } from '@/domain/orders/types';
import { useUserLabels } from '@/domain/people/useUserLabels';
import { accountTitle } from '@/domain/sales/cart/accountName';
import { useChargedByOthers } from '@/domain/sales/payments/useChargedByOthers';
import { Button, Text, tabularNums } from '@/ui';
import { colors, font, radius, space } from '@/ui/tokens';

type OpenOrderCardProps = {
  order: PosOrder;
  tableLabel: string | null;
  /** Whether people work in its branch. */
  isHere: boolean;
  /** The tills that can take it over. */
  targets: readonly PosSession[];
  isExpanded: boolean;
  isMoving: boolean;
  onToggle: () => void;
  /**
   * Gets the id of the chosen till only, so the parent has to know which order the card stands
   * for.
   */
  onTransfer: (tillId: string) => void;
  onCharge: () => void;
  /** Its page can end what nobody has to pay, as an account whose guests left before they ordered. */
  onShow: () => void;
};

export function OpenOrderCard({
  order,
  tableLabel,
  isHere,
  targets,
  isExpanded,
  isMoving,
  onToggle,
  onTransfer,
  onCharge,
  onShow,
}: OpenOrderCardProps) {
  const people = useUserLabels();
  // Decides the amount in the heading as well: what is still due while something is owed, the
  // order's total once nothing is.
  const isOwed = !isCompletable(order.total, order.amountPaid);
  // Serves both as a flag and as text. Any non-empty value takes the charge button away, and while
  // money is owed it becomes the caption, with a full stop added.
  const others = useChargedByOthers(order.waiterId);
  // Charging needs all three: money owed, nobody else to charge it, and people working in the
  // branch. If only the last is lacking, the button opens the order and no caption explains it.
  // The list of tills checks targets again, so an expanded card folds up when the last target
  // goes. During a move every till button is disabled, which keeps a second press from starting
  // another transfer.
  return (
    <View style={styles.card}>
      <View style={styles.row}>
        <Text style={[styles.order, tabularNums]}>
          {`${accountTitle(order, tableLabel)} · ${formatCLP(isOwed ? dueOf(order) : order.total)}`}
        </Text>
        <View style={styles.actions}>
          {targets.length > 0 ? (
            <Button
              title="Traspasar"
              aria-label="Traspasar esta cuenta a otra caja"
              aria-expanded={isExpanded}
              variant="secondary"
              size="md"
              fullWidth={false}
              onPress={onToggle}
            />
          ) : null}
          {isOwed && !others && isHere ? (
            <Button
              title="Cobrar"
              aria-label="Cobrar esta cuenta en el terminal"
              size="md"
              fullWidth={false}
              onPress={onCharge}
            />
          ) : (
            <Button title="Ver orden" size="md" fullWidth={false} onPress={onShow} />
          )}
        </View>
      </View>
      {isOwed && !others ? null : (
        <Text variant="caption" tone="muted">
          {isOwed ? `${others}.` : howToEnd(order)}
        </Text>
      )}
      {isExpanded && targets.length > 0 ? (
        <View style={[styles.targets, isMoving && styles.moving]}>
          <Text variant="caption" tone="muted">
            Pasar esta cuenta a:
          </Text>
          {targets.map((till) => (
            <Button
              key={till.id}
              title={tillLabel(till, people)}
              variant="secondary"
              size="md"
              disabled={isMoving}
              onPress={() => onTransfer(till.id)}
            />
          ))}
        </View>
      ) : null}
    </View>
  );
}

/**
 * This text and howToEnd stand below the component that uses them, which works because they are
 * read while rendering, after the whole module has run. An order with a table gets a second
 * sentence, for guests who may still be seated.
 */
const NOTHING_OWED = 'No hay nada que cobrar: completala o cancelala.';

/** Guests who have just sat down have an account, too. */
const howToEnd = ({ tableId }: PosOrder) =>
  tableId
    ? `${NOTHING_OWED} Si siguen en la mesa, tomales el pedido con la próxima caja abierta.`
    : NOTHING_OWED;

/**
 * When no name is found for the till's user, the first four characters of its id stand in:
 * "7f3a91" becomes "Caja #7f3a". Tills whose ids begin alike would then read the same, but the
 * press still sends the full id.
 */
function tillLabel({ id, userId }: PosSession, people: ReadonlyMap<string, string>): string {
  const name = people.get(userId ?? '');
  return name ? `Caja de ${name}` : `Caja #${id.slice(0, 4)}`;
}

/**
 * The moving style only dims the list; it is the disabled prop on the buttons that stops presses.
 */
const styles = StyleSheet.create({
  card: {
    gap: space.md,
    padding: space.md,
    borderRadius: radius.md,
    backgroundColor: colors.field,
  },
  row: { flexDirection: 'row', flexWrap: 'wrap', alignItems: 'center', gap: space.sm },
  order: { fontWeight: font.weight.medium },
  // At the end of the line, or of the next one when there is no room.
  actions: { flexDirection: 'row', gap: space.sm, marginLeft: 'auto' },
  targets: { gap: space.sm },
  moving: { opacity: 0.5 },
});
