/** One place of the business. Orders and stock call it a location. */
export type Branch = {
  id: string;
  name: string;
  code?: string | null;
  address?: string | null;
  city?: string | null;
  region?: string | null;
  country: 'CL' | 'BO';
  phone?: string | null;
  email?: string | null;
  timeZone: string;
  openingHoursJson?: unknown;
  /** The branch's word in the address of its web store. */
  slug?: string | null;
  storefrontEnabled: boolean;
  isActive: boolean;
  /** Whether the branch declares itself open, whatever its opening hours say. */
  isOpen: boolean;
};

/** A branch where the signed-in user works. */
export type WorkspaceBranch = {
  branchId: string;
  branchName: string;
  branchCity?: string | null;
  /** The user owns the business. */
  isOwner: boolean;
  roles: { roleName: string }[];
};

export type BranchSwitch =
  | 'relayPrintWhenNoPrinter'
  | 'requiresOpenSession'
  | 'acceptsOnlineOrders'
  | 'reservationsEnabled'
  | 'autoPublishDeliveryToPool'
  | 'allowMultipleOpenSessions'
  | 'cashierCanOpenSession'
  | 'allowCrossCashierSettlement'
  | 'allowWaiterCharge'
  | 'requireClockInForSession'
  | 'tipsEnabled'
  | 'tipsAreMandatory'
  | 'tipsAllowCustom'
  | 'posApprovalCodesEnabled'
  | 'requireManagerForVoid'
  | 'requireManagerForRefund'
  | 'requireManagerForPriceOverride'
  | 'requireManagerForCashOut'
  | 'requireManagerForLargeDiscount'
  | 'requireRefundEvidence'
  | 'loyaltyAutoEarnOnPayment'
  | 'loyaltyAutoEarnOnOnlineOrder'
  | 'notifyManagerOnLargeDiscount'
  | 'notifyManagerOnLowStock'
  | 'notifyManagerOnSessionDiff'
  | 'notifyManagerOnFailedDte'
  | 'kdsEnabled'
  | 'kdsSoundEnabled'
  | 'requireOpeningCountForSession'
  | 'requireManagerPinToSkipOpeningCount'
  | 'inventoryBlockOnInsufficient'
  | 'facturaEnabled'
  | 'notaCreditoEnabled'
  | 'receiptShowTaxLine'
  | 'loyaltyEnabled'
  | 'qrOrderingEnabled'
  | 'webAutoprintKitchenTicket'
  | 'qrAutoprintKitchenTicket'
  | 'kioskAutoprintKitchenTicket'
  | 'autoprintKitchenTicket'
  | 'autoprintReceiptOnPayment'
  | 'printKitchenTicketOnCreate'
  | 'allowPickupOrders'
  | 'requiresReviewBeforeFulfillment'
  | 'ticketShowLogo';

/** Amounts in whole pesos, percentages and an hour; the server may send any of them as text. */
type BranchNumber =
  | 'largeDiscountAmountThreshold'
  | 'largeDiscountPercentThreshold'
  | 'minOnlineOrderAmount'
  | 'posCompleteApprovalThreshold'
  | 'giftCardMinIssuanceAmount'
  | 'giftCardMaxIssuanceAmount'
  | 'businessDayStartHour';

type BranchText =
  | 'notifyEmail'
  | 'defaultReceiptPrinterId'
  | 'defaultKitchenPrinterId'
  | 'customerWhatsappNumber'
  | 'ticketHeaderText'
  | 'ticketFooterText'
  | 'menuLogoUrl';

type ConfirmMode = 'AUTO' | 'MANUAL_CASHIER' | 'MANUAL_MANAGER';
type OrderFlow = 'DIRECT' | 'PREPAY';

type BranchChoices = {
  boletaPolicy: 'ALWAYS' | 'OPTIONAL' | 'CASHIER_DECIDES' | 'NEVER';
  cashCloseMode: 'STRICT' | 'BLIND';
  tipsDistributionMode: 'POOLED' | 'INDIVIDUAL' | 'NONE';
  inventoryDeductionTrigger: 'ON_COMPLETION' | 'ON_PAYMENT' | 'ON_ORDER' | 'MANUAL';
  posOrderCompletionMode: 'AUTO_UNLESS_IN_KITCHEN' | 'AUTO_ON_PAYMENT' | 'MANUAL';
  onlineOrderConfirmMode: ConfirmMode;
  qrConfirmMode: ConfirmMode;
  kioskConfirmMode: ConfirmMode;
  qrOrderFlow: OrderFlow;
  kioskOrderFlow: OrderFlow;
  kitchenTicketFontSize: 'NORMAL' | 'LARGE' | 'EXTRA_LARGE';
  taxMode: 'INCLUSIVE' | 'EXCLUSIVE';
  tipsSuggestedPercents: number[];
  receiptLayoutJson: unknown;
};

type SettingValues = Record<BranchSwitch, boolean> &
  Record<BranchNumber, number | string> &
  Record<BranchText, string> &
  BranchChoices;

/** The server leaves out or nulls whatever was never set: each reader knows its own default. */
export type BranchSettings = { [Key in keyof SettingValues]?: SettingValues[Key] | null };
