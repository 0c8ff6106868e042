/*
 * Holds the choices and switches of the service step, and reads their values from a branch's
 * settings. A completion mode also implies whether kitchen screens are on, which servedAs pairs
 * up; the switch for them can still be set by itself. The field list drives what ServiceStep
 * shows, while serviceFields supplies the form that it reads by the same keys.
 */
import { isSwitchedOn } from '@/domain/branches/isSwitchedOn';
import type { BranchSettings } from '@/domain/branches/types';

export const BRANCH_SETUP_COMPLETION_OPTIONS = [
  {
    value: 'AUTO_UNLESS_IN_KITCHEN',
    label: 'Paso por cocina',
    hint: 'La venta se cierra al cobrar, salvo que cocina todavía la esté preparando: ahí espera a que la marquen lista.',
  },
  {
    value: 'AUTO_ON_PAYMENT',
    label: 'Cobro y listo',
    hint: 'Entrego en el momento. La venta se cierra apenas se cubre el total.',
  },
] as const;

/**
 * Follows the options, so a new option widens it. MANUAL, which a form can also hold, is not part
 * of it.
 */
export type CompletionMode = (typeof BRANCH_SETUP_COMPLETION_OPTIONS)[number]['value'];

/**
 * Where people get what they buy at once, no kitchen waits for orders. With its screens on, a shop would hear after
 * each outage that they didn't get them.
 */
export const servedAs = (posOrderCompletionMode: CompletionMode) => ({
  posOrderCompletionMode,
  kdsEnabled: posOrderCompletionMode === 'AUTO_UNLESS_IN_KITCHEN',
});

/**
 * Each key must also be one that serviceFields returns, since the switch reads and writes the form
 * by it. The order here is the order on the screen.
 */
export const BRANCH_SETUP_SERVICE_FIELDS = [
  {
    key: 'kdsEnabled',
    label: 'Pantallas de cocina',
    hint: 'Quien prepara ve los pedidos en una pantalla. Una tienda no las necesita.',
    needsKitchenPrinter: false,
  },
  {
    key: 'allowPickupOrders',
    label: 'Encargos para retirar',
    hint: 'Tomás pedidos que el cliente pasa a buscar más tarde.',
    needsKitchenPrinter: false,
  },
  {
    key: 'autoprintReceiptOnPayment',
    label: 'Imprimir el comprobante al cobrar',
    hint: 'Sale solo, sin tocar nada más.',
    needsKitchenPrinter: false,
  },
  {
    key: 'autoprintKitchenTicket',
    label: 'Comanda a cocina automática',
    hint: 'Cada venta imprime su comanda apenas se toma.',
    needsKitchenPrinter: true,
  },
  {
    key: 'printKitchenTicketOnCreate',
    label: 'Comanda también para los encargos',
    hint: 'Al crear un encargo, cocina lo ve al instante.',
    needsKitchenPrinter: true,
  },
  {
    key: 'relayPrintWhenNoPrinter',
    label: 'Imprimir en otro equipo',
    hint: 'Cada comanda sale en el equipo que tiene su impresora, aunque se venda en otro.',
    needsKitchenPrinter: false,
  },
  {
    key: 'requiresReviewBeforeFulfillment',
    label: 'Revisión del encargado antes de preparar',
    hint: 'Un encargado aprueba cada venta antes de que salga a cocina.',
    needsKitchenPrinter: false,
  },
] as const;

/**
 * Without a stored mode the form shows AUTO_UNLESS_IN_KITCHEN, so a mode being shown doesn't mean
 * that anybody has chosen it.
 */
export const serviceFields = (settings: BranchSettings | undefined) => ({
  kdsEnabled: isSwitchedOn(settings, 'kdsEnabled'),
  allowPickupOrders: isSwitchedOn(settings, 'allowPickupOrders'),
  autoprintReceiptOnPayment: isSwitchedOn(settings, 'autoprintReceiptOnPayment'),
  autoprintKitchenTicket: isSwitchedOn(settings, 'autoprintKitchenTicket'),
  printKitchenTicketOnCreate: isSwitchedOn(settings, 'printKitchenTicketOnCreate'),
  relayPrintWhenNoPrinter: isSwitchedOn(settings, 'relayPrintWhenNoPrinter'),
  requiresReviewBeforeFulfillment: isSwitchedOn(settings, 'requiresReviewBeforeFulfillment'),
  posOrderCompletionMode: settings?.posOrderCompletionMode ?? 'AUTO_UNLESS_IN_KITCHEN',
});

/**
 * A receipt printer alone is enough: a branch with no kitchen printer of its own can then still
 * switch on kitchen tickets.
 */
export const hasKitchenPrinterConfigured = (settings: BranchSettings | undefined) =>
  Boolean(settings?.defaultKitchenPrinterId || settings?.defaultReceiptPrinterId);
