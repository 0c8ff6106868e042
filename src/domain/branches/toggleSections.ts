/*
 * Lays out the on/off settings of a branch as plain data: titled groups with an icon, each holding
 * rows that pair a setting's key with the Spanish text shown for it. Nothing here reads or saves a
 * value; the keys are those of BranchSettings, where the values live. Order matters twice, for the
 * groups and for the rows within them, since both are shown as listed. Each icon is imported from
 * its own path, so that the bundle needn't take in the whole icon set.
 */
import Bell from 'lucide-react-native/icons/bell';
import ChefHat from 'lucide-react-native/icons/chef-hat';
import Gift from 'lucide-react-native/icons/gift';
import HandCoins from 'lucide-react-native/icons/hand-coins';
import KeyRound from 'lucide-react-native/icons/key-round';
import Package from 'lucide-react-native/icons/package';
import ReceiptText from 'lucide-react-native/icons/receipt-text';
import ShieldCheck from 'lucide-react-native/icons/shield-check';
import Store from 'lucide-react-native/icons/store';
import Wallet from 'lucide-react-native/icons/wallet';
import type { Icon } from '@/ui/icon';
import type { BranchSwitch } from './types';

/**
 * Being typed with this, the list below can't hold a misspelt or removed key without a compile
 * error. The reverse isn't checked: a key added to BranchSwitch compiles without a row here.
 * Several have none, among them loyaltyEnabled, qrOrderingEnabled and ticketShowLogo, so the list
 * can't serve as the full set of switches. A new row needs its key in BranchSwitch first, and each
 * key stands in one row only.
 */
type ToggleSection = {
  /**
   * Text for the user, and no identifier: "Propinas" is the title of a group and also the label of
   * its first row. What has to tell rows apart should go by their key, which is unique across all
   * the groups.
   */
  title: string;
  /**
   * The component itself and not a rendered element. That keeps the list free of JSX, and leaves
   * properties such as size and colour to whoever renders it.
   */
  icon: Icon;
  /**
   * The hint has to say what off means, as that differs from row to row. By their hints, switching
   * off requireManagerForVoid is stricter: a code no longer helps, and only holders of the
   * permission can void. Switching off requireManagerForLargeDiscount is looser: any cashier may
   * give a large discount. That is also what divides the two groups about approval. A value may be
   * missing or null as well as false, and its reader picks the default: with settings loaded but
   * inventoryBlockOnInsufficient never set, sellsWithoutStock answers true, the same as for false.
   */
  rows: readonly { key: BranchSwitch; label: string; hint: string }[];
};

/** The switches of a branch, in the order in which its settings show them. */
export const TOGGLE_SECTIONS: readonly ToggleSection[] = [
  {
    title: 'Operación',
    icon: Store,
    rows: [
      {
        key: 'relayPrintWhenNoPrinter',
        label: 'Imprimir en otro equipo',
        hint: 'Cada comanda sale en el equipo que tiene su impresora (en modo estación). Apagado, sale en el que vende.',
      },
      {
        key: 'requiresOpenSession',
        label: 'Exigir caja abierta para cobrar',
        hint: 'Con todas las cajas cerradas no se puede cobrar una cuenta pendiente. Apagado: se cobra igual. (Tomar una venta siempre necesita caja abierta.)',
      },
      {
        key: 'acceptsOnlineOrders',
        label: 'Pedidos online',
        hint: 'Acepta pedidos del canal online',
      },
      {
        key: 'reservationsEnabled',
        label: 'Reservas',
        hint: 'Habilita la agenda de reservas en esta sucursal',
      },
      {
        key: 'autoPublishDeliveryToPool',
        label: 'Publicar el delivery a la bolsa',
        hint: 'Con qué valor viene marcado el switch al crear un delivery en el terminal. El cajero lo puede cambiar venta por venta.',
      },
    ],
  },
  {
    title: 'Cajas',
    icon: Wallet,
    rows: [
      {
        key: 'allowMultipleOpenSessions',
        label: 'Una caja por cajero',
        hint: 'Cada cajero abre y opera SU propia caja. Apagado: una sola caja compartida por toda la sucursal (dos usuarios comparten la misma).',
      },
      {
        key: 'cashierCanOpenSession',
        label: 'El cajero puede abrir caja',
        hint: 'Apagado: sólo un gerente abre la caja al empezar el turno',
      },
      {
        key: 'allowCrossCashierSettlement',
        label: 'Cobrar órdenes de otro cajero',
        hint: 'Permite cerrar una cuenta que abrió otra persona. Apagado, cada cuenta la cobra quien la tomó.',
      },
      {
        key: 'allowWaiterCharge',
        label: 'El mesero puede cobrar',
        hint: 'Apagado: el mesero manda la comanda pero la plata la cobra quien maneja caja. En un local chico conviene dejarlo encendido.',
      },
      {
        key: 'requireClockInForSession',
        label: 'Exigir fichaje para abrir caja',
        hint: 'El cajero debe tener su turno iniciado (fichado) antes de abrir u operar una caja',
      },
    ],
  },
  {
    title: 'Propinas',
    icon: HandCoins,
    rows: [
      { key: 'tipsEnabled', label: 'Propinas', hint: 'Habilita propinas en el cobro' },
      {
        key: 'tipsAreMandatory',
        label: 'Propina obligatoria',
        hint: 'El cliente debe dejar propina',
      },
      {
        key: 'tipsAllowCustom',
        label: 'Permitir monto libre',
        hint: 'El cliente puede teclear la propina',
      },
    ],
  },
  {
    title: 'Códigos de autorización',
    icon: KeyRound,
    rows: [
      {
        key: 'posApprovalCodesEnabled',
        label: 'Aceptar códigos de autorización',
        hint: 'Interruptor general. Si lo apagás, anular, reembolsar, cambiar un precio y sacar efectivo quedan sólo para quien tenga el permiso propio, y nadie podrá autorizarlo con un código de encargado. Cierra todo de una vez; no abre nada.',
      },
      {
        key: 'requireManagerForVoid',
        label: 'Autorizar anulaciones con un código',
        hint: 'Si lo apagás, sólo puede anular quien tenga el permiso propio: nadie podrá autorizarlo con un código.',
      },
      {
        key: 'requireManagerForRefund',
        label: 'Autorizar reembolsos con un código',
        hint: 'Si lo apagás, sólo puede reembolsar quien tenga el permiso propio: nadie podrá autorizarlo con un código.',
      },
      {
        key: 'requireManagerForPriceOverride',
        label: 'Autorizar cambios de precio con un código',
        hint: 'Si lo apagás, sólo puede fijar un precio a mano quien tenga el permiso propio: nadie podrá autorizarlo con un código.',
      },
      {
        key: 'requireManagerForCashOut',
        label: 'Autorizar retiros de efectivo con un código',
        hint: 'Si lo apagás, sólo puede sacar efectivo de la caja quien tenga el permiso propio: nadie podrá autorizarlo con un código.',
      },
    ],
  },
  {
    title: 'Controles extra de aprobación',
    icon: ShieldCheck,
    rows: [
      {
        key: 'requireManagerForLargeDiscount',
        label: 'Descuento grande pide un encargado',
        hint: 'Si lo apagás, cualquier cajero puede aplicar un descuento grande sin pedirle nada a nadie.',
      },
      {
        key: 'requireRefundEvidence',
        label: 'Reembolso pide evidencia',
        hint: 'Foto/comprobante al reembolsar',
      },
    ],
  },
  {
    title: 'Fidelización',
    icon: Gift,
    rows: [
      {
        key: 'loyaltyAutoEarnOnPayment',
        label: 'Acumular al cobrar',
        hint: 'Cada cobro del terminal suma puntos',
      },
      {
        key: 'loyaltyAutoEarnOnOnlineOrder',
        label: 'Acumular en pedidos online',
        hint: 'Suma los puntos cuando el pedido web se entrega',
      },
    ],
  },
  {
    title: 'Avisos al gerente',
    icon: Bell,
    rows: [
      {
        key: 'notifyManagerOnLargeDiscount',
        label: 'Descuento grande',
        hint: 'Avisa cuando se pasa el umbral',
      },
      {
        key: 'notifyManagerOnLowStock',
        label: 'Stock bajo',
        hint: 'Avisa cuando un insumo se está agotando',
      },
      {
        key: 'notifyManagerOnSessionDiff',
        label: 'Diferencia de caja',
        hint: 'Avisa si el arqueo no cuadra',
      },
      {
        key: 'notifyManagerOnFailedDte',
        label: 'Boleta fallida',
        hint: 'Avisa si un documento tributario no se pudo emitir',
      },
    ],
  },
  {
    title: 'KDS (cocina)',
    icon: ChefHat,
    rows: [
      { key: 'kdsEnabled', label: 'KDS activo', hint: 'Muestra comandas en pantalla de cocina' },
      {
        key: 'kdsSoundEnabled',
        label: 'Aviso sonoro de comanda nueva',
        hint: 'Un tono corto al entrar una comanda al tablero',
      },
    ],
  },
  {
    title: 'Inventario',
    icon: Package,
    rows: [
      {
        key: 'requireOpeningCountForSession',
        label: 'Contar al abrir la primera caja',
        hint: 'Pide declarar los insumos limitados del día antes de abrir. Quien no pueda contar puede omitir con un motivo (queda registrado).',
      },
      {
        key: 'requireManagerPinToSkipOpeningCount',
        label: 'Código de encargado para omitir el conteo',
        hint: 'Si lo apagás, cualquiera puede omitir el conteo con sólo escribir un motivo. Encendido: omitir pide además el código de un encargado.',
      },
      {
        key: 'inventoryBlockOnInsufficient',
        label: 'Bloquear venta sin stock',
        hint: 'Impide vender si no alcanza el insumo. Apagado: deja vender y el stock queda en negativo.',
      },
    ],
  },
  {
    title: 'Tributario',
    icon: ReceiptText,
    rows: [
      { key: 'facturaEnabled', label: 'Factura habilitada', hint: 'Permite emitir factura' },
      {
        key: 'notaCreditoEnabled',
        label: 'Nota de crédito',
        hint: 'Permite emitir notas de crédito',
      },
      {
        key: 'receiptShowTaxLine',
        label: 'Mostrar IVA en el recibo',
        hint: 'Desglosa el impuesto en el ticket',
      },
    ],
  },
];
