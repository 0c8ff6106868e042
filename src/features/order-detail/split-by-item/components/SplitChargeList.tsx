/*
 * Lists the parts of a divided order as cards, below whatever warnings the charges call for. The
 * three warnings are decided separately, so several can show at once, and they come before the
 * cards so that they are read before another charge is made.
 */
import { formatCLP } from '@/core/money/money';
import type { PosOrderItem } from '@/domain/orders/types';
import type { OrderSplit } from '@/domain/sales/order-splits/types';
import { Button, Callout } from '@/ui';
import type { SplitCharges } from '../useSplitCharges';
import { SplitPaidCard } from './SplitPaidCard';

type SplitChargeListProps = {
  /**
   * Each card gets the items whose ids its split names, in the order of this array; an id without
   * a matching item is left out.
   */
  items: PosOrderItem[];
  /**
   * The position in this array becomes the index of the card, so reordering it changes the index a
   * part gets.
   */
  splits: OrderSplit[];
  charges: SplitCharges;
  mayCharge: boolean;
  /**
   * Without it the balance warning still shows, only without its button.
   */
  onGoToCharge?: () => void;
};

/**
 * Starts in lower case because it finishes the sentence in both texts below.
 */
const IF_TWICE = 'alguien pagó dos veces, devolvelos con "Reembolsar" en la orden.';
const FOR_NO_PART = `No alcanzan para ninguna parte pendiente: si ${IF_TWICE}`;
const FOR_WHICH = `Confirmá qué parte ya cobraste antes de cobrar otra. Si ${IF_TWICE}`;

export function SplitChargeList({
  items,
  splits,
  charges,
  mayCharge,
  onGoToCharge,
}: SplitChargeListProps) {
  const { unconfirmedAmount, isForNoPart, balanceLeft, isOutdated } = charges;
  return (
    <>
      {unconfirmedAmount > 0 ? (
        <Callout
          variant="warning"
          title="Hay un cobro sin confirmar"
          description={`Entraron ${formatCLP(unconfirmedAmount)} sin atribuir. ${isForNoPart ? FOR_NO_PART : FOR_WHICH}`}
        />
      ) : null}
      {isOutdated ? (
        <Callout
          variant="warning"
          title="Las partes ya no suman la cuenta"
          description="Cobralas, y al final el saldo; o deshacé la división y repartí de nuevo."
        />
      ) : null}
      {balanceLeft > 0 ? (
        <>
          <Callout
            variant="warning"
            title="Queda saldo por cobrar"
            description={`Las partes están cobradas. Faltan ${formatCLP(balanceLeft)}, que no son de ninguna.`}
          />
          {onGoToCharge ? <Button title="Cobrar el saldo" onPress={onGoToCharge} /> : null}
        </>
      ) : null}
      {splits.map((split, index) => (
        <SplitPaidCard
          key={split.id}
          split={split}
          index={index}
          items={items.filter(({ id }) => split.itemIds.includes(id))}
          charges={charges}
          mayCharge={mayCharge}
        />
      ))}
    </>
  );
}
