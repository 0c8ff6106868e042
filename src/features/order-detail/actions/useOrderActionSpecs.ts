/*
 * Turns one order into a label, an icon and a press handler for each action id, leaving open which
 * of them get offered. Some presses only name a sheet to `onOpen`; the others act at once through
 * the hooks called here. Completing and advancing share one `run`, so they also share one busy
 * flag. The amount on the charge button and the one handed to the charge sheet both come from
 * `balanceDue`.
 */
import ArrowLeftRight from 'lucide-react-native/icons/arrow-left-right';
import ArrowRight from 'lucide-react-native/icons/arrow-right';
import Ban from 'lucide-react-native/icons/ban';
import Banknote from 'lucide-react-native/icons/banknote';
import Bike from 'lucide-react-native/icons/bike';
import ChefHat from 'lucide-react-native/icons/chef-hat';
import CircleCheck from 'lucide-react-native/icons/circle-check';
import CirclePlus from 'lucide-react-native/icons/circle-plus';
import CircleX from 'lucide-react-native/icons/circle-x';
import Network from 'lucide-react-native/icons/network';
import PackageX from 'lucide-react-native/icons/package-x';
import Pencil from 'lucide-react-native/icons/pencil';
import Receipt from 'lucide-react-native/icons/receipt';
import ReceiptText from 'lucide-react-native/icons/receipt-text';
import Send from 'lucide-react-native/icons/send';
import Undo2 from 'lucide-react-native/icons/undo-2';
import Users from 'lucide-react-native/icons/users';
import { formatCLP } from '@/core/money/money';
import { useChangedJustNow } from '@/core/timing/useChangedJustNow';
import { useOneAtATime } from '@/core/timing/useOneAtATime';
import { nextStepOf } from '@/domain/orders/alreadyServed';
import type { DeliveryAssignment } from '@/domain/orders/couriers/types';
import { balanceDue, canAddItems } from '@/domain/orders/orderActions';
import type { PosOrder } from '@/domain/orders/types';
import { useMayTakeStep } from '@/domain/orders/useMayTakeStep';
import { useTableCode } from '@/domain/room/tables/tableQueries';
import { usePrintByHand } from '@/printing/kitchen-tickets/usePrintByHand';
import type { ActionSpec } from '@/ui';
import type { OrderActionId } from './buildOrderActions';
import type { OpenOrderSheet } from './openOrderSheet';
import { useAddItems } from './useAddItems';
import { useOrderWrites } from './useOrderWrites';

/**
 * As a record over the whole id union, it stops compiling when an id is added to `OrderActionId`
 * without a spec here.
 */
export type OrderActionSpecs = Readonly<Record<OrderActionId, ActionSpec>>;

/**
 * Goes along as the footer when the pre-bill is previewed. The receipt opens the same preview
 * sheet without a footer, so this text is what tells the two apart.
 */
export const PRE_BILL_FOOTER = 'CUENTA — no es boleta / no válida como comprobante';

type OrderActionInput = {
  order: PosOrder;
  hasLiveSplits: boolean;
  /**
   * With null, withdrawing from the pool ends without a write.
   */
  delivery: DeliveryAssignment | null;
  onOpen: (sheet: OpenOrderSheet) => void;
  onChanged: () => void;
  onGoToTerminal?: () => void;
};

/** How each action on an order is shown, and what it does. */
export function useOrderActionSpecs({
  order,
  hasLiveSplits,
  delivery,
  onOpen,
  onChanged,
  onGoToTerminal,
}: OrderActionInput): OrderActionSpecs {
  // Returns a handler rather than opening at once, so `open('move')` can stand directly as an
  // `onPress`. The two excluded sheets are opened by hand below because they carry more than a
  // name: a charge target, or a footer.
  const open = (name: Exclude<OpenOrderSheet['name'], 'charge' | 'preview'>) => () =>
    onOpen({ name });
  // The last argument is what happens when a step is refused because parts are still unpaid: the
  // split sheet opens in place of an error toast.
  const writes = useOrderWrites(order.id, delivery, onChanged, open('split'));
  const addItems = useAddItems(order, onGoToTerminal);
  const kitchen = usePrintByHand();
  const tableCode = useTableCode(order.tableId);
  const next = nextStepOf(order);
  // Only `advance` looks at this. Its label and action change with the status, so a second tap
  // meant for the old step could otherwise land on the one after it.
  const hasNewStep = useChangedJustNow(order.status);
  const mayTakeStep = useMayTakeStep(order, { showsDishes: true });
  const { run, isRunning: isStepping } = useOneAtATime();
  // The question and the write sit in the same `run`, so the buttons stay busy while `mayTakeStep`
  // is still waiting for its answer. Without a yes, nothing is written.
  const takeStep = (action: string) =>
    void run(async () => {
      if (await mayTakeStep(action)) await writes.takeStep(action);
    });
  return {
    charge: {
      label: `Cobrar ${formatCLP(balanceDue(order.total, order.amountPaid))}`,
      icon: Banknote,
      onPress: () => onOpen(chargeOf(order)),
    },
    complete: {
      label: 'Completar venta',
      icon: CircleCheck,
      busy: isStepping,
      onPress: () => takeStep('complete'),
    },
    advance: {
      label: next?.label ?? 'Avanzar',
      icon: ArrowRight,
      busy: isStepping || hasNewStep,
      // Without a next step the label falls back to 'Avanzar' and a press does nothing.
      onPress: () => next && takeStep(next.action),
    },
    split: {
      label: hasLiveSplits ? 'Ver cuenta dividida' : 'Dividir por ítem',
      icon: Users,
      onPress: open('split'),
    },
    'add-items': {
      label: 'Agregar productos',
      subtitle: canAddItems(order.status) ? undefined : 'Como otro pedido de la mesa',
      icon: CirclePlus,
      onPress: () => void addItems(),
    },
    rename: {
      label: order.orderName ? 'Renombrar orden' : 'Poner nombre',
      icon: Pencil,
      onPress: open('rename'),
    },
    move: { label: 'Mover de mesa', icon: ArrowLeftRight, onPress: open('move') },
    'print-bill': {
      label: 'Ver precuenta',
      icon: ReceiptText,
      onPress: () => onOpen({ name: 'preview', footer: PRE_BILL_FOOTER }),
    },
    'print-receipt': {
      label: 'Ver comprobante',
      icon: Receipt,
      onPress: () => onOpen({ name: 'preview' }),
    },
    'print-kitchen': {
      label: 'Imprimir comanda',
      icon: ChefHat,
      busy: kitchen.isPrinting,
      // The table code is looked up above from `order.tableId` and passed along with the id, as
      // the order itself isn't handed to the printing hook.
      onPress: () => void kitchen.print(order.id, tableCode),
    },
    'print-network': { label: 'En red', icon: Network, onPress: open('network-print') },
    'delivery-publish': {
      label: writes.isPublishing ? 'Publicando…' : 'Publicar a la bolsa',
      icon: Send,
      busy: writes.isPublishing,
      onPress: () => void writes.publish(),
    },
    'delivery-assign': { label: 'Asignar directo', icon: Bike, onPress: open('assign-courier') },
    'delivery-unpublish': {
      label: 'Retirar de la bolsa',
      icon: PackageX,
      busy: writes.isWithdrawing,
      onPress: () => void writes.withdraw(),
    },
    refund: { label: 'Reembolsar', icon: Undo2, tone: 'danger', onPress: open('refund') },
    cancel: { label: 'Cancelar orden', icon: CircleX, tone: 'warning', onPress: open('cancel') },
    void: { label: 'Anular orden', icon: Ban, tone: 'danger', onPress: open('void') },
  };
}

/**
 * Puts what is still due in place of the total, as a string: with a balance of 6000,
 * `target.total` is '6000'. `amountPaid` is taken out of the copied order on purpose, since a
 * sheet that found it beside the reduced total could subtract it a second time.
 */
export const chargeOf = ({ total, amountPaid, ...order }: PosOrder): OpenOrderSheet => ({
  name: 'charge',
  target: { ...order, total: String(balanceDue(total, amountPaid)) },
});
