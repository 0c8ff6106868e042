/*
 * Seeds the three tenants and their branches, and holds the ids by which other seeds refer to
 * them. Two small builders fill in what the records have in common; the two exported functions
 * pass in what differs and store the result. A branch starts with every setting decided, while the
 * second settings object leaves a dozen of them open.
 */
import type { BranchSettings } from '@/domain/branches/types';
import { idOf } from '../engine/ids';
import { type Branch, put, type State, type Tenant } from '../state';

/**
 * Use these constants rather than repeat their texts, which would have to match to the letter for
 * a record to reach its tenant.
 */
export const RESTAURANT = idOf('tenant boldo');
export const CAFE = idOf('tenant cafe aliwen');
export const PLATFORM = idOf('tenant platform');
/**
 * The first two belong to the restaurant, the third to the café; that tie is made only when
 * addBranches stores them.
 */
export const BRANCHES = {
  center: idOf('branch boldo center'),
  beach: idOf('branch boldo beach'),
  cafe: idOf('branch cafe aliwen'),
};

/** Every setting, as a branch has it that decided them all. */
export const defaultSettings: { [Key in keyof Required<BranchSettings>]: BranchSettings[Key] } = {
  requiresOpenSession: true,
  acceptsOnlineOrders: true,
  reservationsEnabled: true,
  allowMultipleOpenSessions: false,
  cashierCanOpenSession: true,
  allowCrossCashierSettlement: true,
  allowWaiterCharge: false,
  tipsEnabled: true,
  tipsAreMandatory: false,
  tipsAllowCustom: true,
  tipsSuggestedPercents: [10, 15],
  posApprovalCodesEnabled: true,
  requireManagerForVoid: true,
  requireManagerForRefund: true,
  requireManagerForPriceOverride: true,
  requireManagerForCashOut: true,
  requireManagerForLargeDiscount: true,
  largeDiscountPercentThreshold: '20',
  largeDiscountAmountThreshold: null,
  kdsEnabled: true,
  kdsSoundEnabled: true,
  receiptShowTaxLine: true,
  allowPickupOrders: true,
  qrOrderingEnabled: true,
  loyaltyEnabled: true,
  loyaltyAutoEarnOnPayment: true,
  boletaPolicy: 'OPTIONAL',
  cashCloseMode: 'STRICT',
  posOrderCompletionMode: 'AUTO_ON_PAYMENT',
  onlineOrderConfirmMode: 'MANUAL_CASHIER',
  qrConfirmMode: 'MANUAL_CASHIER',
  kioskConfirmMode: 'MANUAL_CASHIER',
  qrOrderFlow: 'DIRECT',
  kioskOrderFlow: 'DIRECT',
  businessDayStartHour: 5,
  taxMode: 'INCLUSIVE',
  ticketHeaderText: 'Cocina Boldo',
  ticketFooterText: '¡Gracias por venir!',
  ticketShowLogo: false,
  customerWhatsappNumber: '+56912345600',
  relayPrintWhenNoPrinter: true,
  autoPublishDeliveryToPool: false,
  requireClockInForSession: false,
  requireRefundEvidence: false,
  loyaltyAutoEarnOnOnlineOrder: true,
  notifyManagerOnLargeDiscount: false,
  notifyManagerOnLowStock: false,
  notifyManagerOnSessionDiff: false,
  notifyManagerOnFailedDte: false,
  notifyEmail: null,
  requireOpeningCountForSession: false,
  requireManagerPinToSkipOpeningCount: true,
  inventoryBlockOnInsufficient: false,
  inventoryDeductionTrigger: 'ON_COMPLETION',
  facturaEnabled: false,
  notaCreditoEnabled: false,
  tipsDistributionMode: 'POOLED',
  minOnlineOrderAmount: null,
  posCompleteApprovalThreshold: null,
  giftCardMinIssuanceAmount: null,
  giftCardMaxIssuanceAmount: null,
  autoprintKitchenTicket: true,
  webAutoprintKitchenTicket: null,
  qrAutoprintKitchenTicket: null,
  kioskAutoprintKitchenTicket: null,
  autoprintReceiptOnPayment: true,
  printKitchenTicketOnCreate: true,
  requiresReviewBeforeFulfillment: false,
  defaultReceiptPrinterId: null,
  defaultKitchenPrinterId: null,
  kitchenTicketFontSize: 'NORMAL',
  menuLogoUrl: null,
  receiptLayoutJson: null,
};

/** What a new branch has left open: its tickets, when they print, and its boletas. */
export const undecidedSettings: BranchSettings = {
  boletaPolicy: undefined,
  relayPrintWhenNoPrinter: undefined,
  autoprintKitchenTicket: undefined,
  autoprintReceiptOnPayment: undefined,
  printKitchenTicketOnCreate: undefined,
  kitchenTicketFontSize: undefined,
  kdsSoundEnabled: undefined,
  receiptShowTaxLine: undefined,
  posOrderCompletionMode: undefined,
  ticketHeaderText: undefined,
  ticketFooterText: undefined,
  ticketShowLogo: undefined,
};

/**
 * Shared by Tuesday, Wednesday and Thursday, so a change here moves all three.
 */
const lunchAndDinner = [
  { open: '12:00', close: '16:30' },
  { open: '19:00', close: '23:30' },
];
/**
 * The second period closes at 01:30, an earlier hour than its opening at 19:00, because it runs
 * past midnight: Saturday's ends on Sunday.
 */
const late = [
  { open: '12:00', close: '16:30' },
  { open: '19:00', close: '01:30' },
];
/**
 * Monday's empty list means that there is no opening period. The builder below hands out this same
 * object, not a copy, so give a branch new hours instead of editing these in place.
 */
const openingHours = {
  weekly: {
    mon: [],
    tue: lunchAndDinner,
    wed: lunchAndDinner,
    thu: lunchAndDinner,
    fri: late,
    sat: late,
    sun: [{ open: '12:30', close: '17:00' }],
  },
};

/**
 * Only what differs between branches; code, region and slug may be left out, as they are for the
 * extra towns.
 */
type Place = Pick<Branch, 'id' | 'name' | 'code' | 'address' | 'city' | 'region' | 'slug'>;

/**
 * The settings are copied so that a branch can change its own without touching the defaults. The
 * copy is one level deep: the array in tipsSuggestedPercents is still the shared one, so replace
 * it rather than push to it.
 */
const branch = (tenantId: string, place: Place): Branch => ({
  ...place,
  tenantId,
  country: 'CL',
  phone: '+56221234567',
  timeZone: 'America/Santiago',
  openingHoursJson: openingHours,
  storefrontEnabled: true,
  isActive: true,
  isOpen: true,
  settings: { ...defaultSettings },
  setupCompletedAt: '2025-03-03T12:00:00.000Z',
  deletedAt: null,
});

/**
 * Stock is counted by branch unless the caller overrides it.
 */
const business = (id: string, name: string): Tenant => ({
  id,
  name,
  inventoryMode: 'DISTRIBUTED',
  purchaseOrderApprovalRequired: false,
  taxMode: 'INCLUSIVE',
  timeZone: 'America/Santiago',
  features: [],
});

/**
 * The restaurant's inventoryMode has to stand after the spread, since the later key wins; before
 * it, the builder's DISTRIBUTED would stay.
 */
export function addBusinesses(state: State): void {
  // One stock for both branches; the café counts its own.
  put(state.tenants, { ...business(RESTAURANT, 'Cocina Boldo'), inventoryMode: 'CENTRALIZED' });
  put(state.tenants, business(CAFE, 'Café Aliwén'));
  // A tenant without branches: addBranches gives it none.
  put(state.tenants, business(PLATFORM, 'Plataforma'));
}

/** One in each of these towns belongs to the restaurant, too. */
export function addBranches(state: State, towns: readonly string[] = []): void {
  put(
    state.branches,
    branch(RESTAURANT, {
      id: BRANCHES.center,
      name: 'Boldo Centro',
      code: 'CEN',
      address: 'Merced 480',
      city: 'Santiago',
      region: 'Metropolitana',
      slug: 'boldo-centro',
    }),
  );
  put(
    state.branches,
    branch(RESTAURANT, {
      id: BRANCHES.beach,
      name: 'Boldo Concón',
      code: 'CON',
      address: 'Avenida Borgoño 21000',
      city: 'Concón',
      region: 'Valparaíso',
      slug: 'boldo-concon',
    }),
  );
  put(
    state.branches,
    branch(CAFE, {
      id: BRANCHES.cafe,
      name: 'Café Aliwén',
      code: 'ALI',
      address: 'Condell 1210',
      city: 'Providencia',
      region: 'Metropolitana',
      slug: 'cafe-aliwen',
    }),
  );
  // Without towns the three branches above are all there is. The id and the name come from the
  // town, so list each town once.
  for (const town of towns) {
    const place = { name: `Boldo ${town}`, address: 'Plaza de Armas 120', city: town };
    put(state.branches, branch(RESTAURANT, { id: idOf(`branch boldo ${town}`), ...place }));
  }
}
