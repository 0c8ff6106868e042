import ChefHat from 'lucide-react-native/icons/chef-hat';
import Printer from 'lucide-react-native/icons/printer';
import RadioTower from 'lucide-react-native/icons/radio-tower';
import ShoppingBag from 'lucide-react-native/icons/shopping-bag';
import WifiOff from 'lucide-react-native/icons/wifi-off';
import { fewOf } from '@/core/text/fewOf';
import type { Icon } from '@/ui/icon';
import { colors } from '@/ui/tokens';

/** From the mildest to the worst. */
export const ALERT_TONES = ['success', 'warning', 'danger'] as const;

export type AlertTone = (typeof ALERT_TONES)[number];

type AlertId = 'online' | 'print' | 'kitchen' | 'unserved' | 'offline' | 'realtime';

/** Something that staff must know while they sell. There is one of each id at most. */
export type TerminalAlert = {
  id: AlertId;
  tone: AlertTone;
  label: string;
  detail: string;
  /** How much waits to be dealt with; 0 where there is nothing to do but know it. */
  count: number;
};

type TerminalState = {
  /** Online orders that nobody has accepted. */
  onlinePending: number;
  /** Tickets that did not come out. */
  unprinted: number;
  /** Dishes are ordered, and this device knows of neither a screen nor a printer to tell a cook. */
  isKitchenUnreached: boolean;
  /** The categories that no screen of the kitchen receives. */
  unserved: readonly string[];
  isOffline: boolean;
  unsyncedSales: number;
  /** Those of them that are orders whose guests wait in vain. */
  heldUpOrders: number;
  realtimeDown: boolean;
};

export function buildTerminalAlerts(state: TerminalState): TerminalAlert[] {
  const { onlinePending, unprinted, isKitchenUnreached, unserved, realtimeDown } = state;
  const { isOffline, unsyncedSales, heldUpOrders } = state;
  const alerts: TerminalAlert[] = [];
  if (onlinePending > 0) {
    alerts.push({
      id: 'online',
      tone: 'success',
      label: `Pedidos nuevos · ${onlinePending}`,
      detail:
        'Pedidos web/QR esperando que alguien los acepte. Mientras no se acepten, no entran a cocina.',
      count: onlinePending,
    });
  }
  if (unprinted > 0) {
    alerts.push({
      id: 'print',
      tone: 'danger',
      label: `Sin imprimir · ${unprinted}`,
      detail:
        'Comandas o tickets que no salieron: la impresora estaba sin conectar, o el terminal cerrado cuando entró el pedido.',
      count: unprinted,
    });
  }
  if (isKitchenUnreached) {
    alerts.push({
      id: 'kitchen',
      tone: 'warning',
      label: 'Los pedidos de este equipo no llegan a cocina',
      detail:
        'No hay pantalla de cocina ni impresora registrada. Si la caja imprime las comandas, registrá su impresora en Impresoras.',
      count: 0,
    });
  }
  if (unserved.length > 0) {
    alerts.push({
      id: 'unserved',
      tone: 'warning',
      label: `Ninguna pantalla recibe ${fewOf(unserved)}`,
      detail: 'Cuando se piden, en la cocina no aparecen y nadie los prepara.',
      count: 0,
    });
  }
  if (isOffline) {
    alerts.push({
      id: 'offline',
      tone: 'danger',
      label: 'Sin conexión',
      detail: 'Las ventas se guardan en este equipo y se suben solas al volver la conexión.',
      count: unsyncedSales,
    });
  } else if (heldUpOrders > 0) {
    alerts.push({
      id: 'offline',
      tone: 'danger',
      label: `Pedidos que no salieron · ${heldUpOrders}`,
      detail: 'Sus clientes esperan, y solo este equipo lo sabe. Decidí qué se hace con cada uno.',
      count: unsyncedSales,
    });
  } else if (unsyncedSales > 0) {
    alerts.push({
      id: 'offline',
      tone: 'warning',
      label: `Sin sincronizar · ${unsyncedSales}`,
      detail: 'Ventas hechas sin conexión que todavía no llegaron al servidor.',
      count: unsyncedSales,
    });
  }
  if (realtimeDown) {
    alerts.push({
      id: 'realtime',
      tone: 'warning',
      label: 'Sin tiempo real',
      detail:
        'Los pedidos y cambios de otras cajas pueden tardar en aparecer. La venta en este equipo funciona igual.',
      count: 0,
    });
  }
  return alerts;
}

export const hasActionableBacklog = (alerts: readonly TerminalAlert[]) =>
  alerts.some(({ count }) => count > 0);

export const worstTone = (alerts: readonly TerminalAlert[]): AlertTone =>
  ALERT_TONES.findLast((tone) => alerts.some((alert) => alert.tone === tone)) ?? 'success';

/** For what is drawn on a fill of the tone's colour. */
export const onToneColor = (tone: AlertTone) =>
  tone === 'danger' ? colors.onDanger : colors.onAccent;

const ICONS: Readonly<Record<AlertId, Icon>> = {
  online: ShoppingBag,
  print: Printer,
  kitchen: ChefHat,
  unserved: ChefHat,
  offline: WifiOff,
  realtime: RadioTower,
};

export const alertIcon = (id: AlertId) => ICONS[id];
