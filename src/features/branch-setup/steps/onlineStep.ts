/*
 * Works out which payment methods customers can use online, by channel. The rows lay the form's
 * choices over the branch's records. From these rows it is then told whether customers can pay at
 * all, and which records have to be created or updated. The functions keep no state, so rows must
 * be built again when a choice, a record or the number changes.
 */
import type { BranchPaymentMethod, PosPaymentMethod } from '@/domain/sales/payments/types';

export const ONLINE_CONFIRM_MODES = [
  {
    value: 'MANUAL_CASHIER',
    label: 'Lo revisa quien está en la caja',
    hint: 'El pedido espera hasta que alguien lo acepta. Lo más seguro para empezar.',
  },
  {
    value: 'MANUAL_MANAGER',
    label: 'Lo aprueba un encargado',
    hint: 'Sólo quien tiene permiso de aprobar puede dejarlo pasar.',
  },
  {
    value: 'AUTO',
    label: 'Entra directo a cocina',
    hint: 'Sin que nadie lo mire. Rápido, pero también entra lo que no querías.',
  },
] as const;

export type OnlineChannel = 'takeaway' | 'delivery';

export type OnlineMethodRow = {
  posPaymentMethodId: string;
  name: string;
  takeaway: boolean;
  delivery: boolean;
  /** Why customers can't be offered it. */
  blockedReason?: string;
};

/** What was switched in the form, as `channelKey` names it. */
export type ChannelChoices = Readonly<Record<string, boolean>>;

export const channelKey = (methodId: string, channel: OnlineChannel) => `${channel} ${methodId}`;

export function onlineMethodRows(
  catalogue: readonly PosPaymentMethod[],
  branchMethods: readonly BranchPaymentMethod[],
  choices: ChannelChoices,
  whatsapp: string,
): OnlineMethodRow[] {
  return catalogue.map((method) => {
    const { id, name } = method;
    const stored = branchMethods.find((one) => one.posPaymentMethodId === id);
    // A choice of false has to win over a stored true, hence ?? and not ||. Without a choice the
    // record counts, and without a record the channel is off.
    return {
      posPaymentMethodId: id,
      name,
      takeaway: choices[channelKey(id, 'takeaway')] ?? stored?.availableForTakeaway ?? false,
      delivery: choices[channelKey(id, 'delivery')] ?? stored?.availableForDelivery ?? false,
      blockedReason: blockedReason(method, whatsapp),
    };
  });
}

/**
 * Being inactive comes first, so an inactive transfer without a number gives only that reason.
 */
function blockedReason({ type, isActive }: PosPaymentMethod, whatsapp: string) {
  if (!isActive) return 'Está inactivo: activalo en Configuración › Métodos de pago.';
  if (type === 'TRANSFER' && !whatsapp.trim()) {
    return 'Necesita un WhatsApp al que el cliente mande el comprobante.';
  }
  return undefined;
}

/** What is blocked stays switched on for later, and takes no money until then. */
export const canPayOnline = (rows: readonly OnlineMethodRow[]) =>
  rows.some(({ takeaway, delivery, blockedReason }) => !blockedReason && (takeaway || delivery));

type Flags = Pick<BranchPaymentMethod, 'availableForTakeaway' | 'availableForDelivery'>;

/**
 * A create names the payment method, an update the branch's own record of it. These are different
 * ids.
 */
type OnlineMethodWrite = Flags &
  ({ kind: 'create'; posPaymentMethodId: string } | { kind: 'update'; id: string });

/** Only what differs from the branch's own records. */
export function planOnlineMethodWrites(
  rows: readonly OnlineMethodRow[],
  branchMethods: readonly BranchPaymentMethod[],
): OnlineMethodWrite[] {
  return rows.flatMap(({ posPaymentMethodId, takeaway, delivery }): OnlineMethodWrite[] => {
    const flags = { availableForTakeaway: takeaway, availableForDelivery: delivery };
    const stored = branchMethods.find((one) => one.posPaymentMethodId === posPaymentMethodId);
    // No record means the same as both channels off, so one is created only once a channel is on.
    if (!stored) {
      return takeaway || delivery ? [{ kind: 'create', posPaymentMethodId, ...flags }] : [];
    }
    const isSame =
      stored.availableForTakeaway === takeaway && stored.availableForDelivery === delivery;
    // An update carries both flags, even if only one differs. Blocked rows are planned like the
    // others.
    return isSame ? [] : [{ kind: 'update', id: stored.id, ...flags }];
  });
}
