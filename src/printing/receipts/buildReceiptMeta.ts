import type { TenantSettings } from '@/domain/branches/business-settings/tenantSettingsQueries';
import { isSwitchedOn } from '@/domain/branches/isSwitchedOn';
import type { BranchSettings } from '@/domain/branches/types';
import type { ReceiptMeta } from '../documents/formatReceipt';

/** What the place of a sale adds to what the branch has set. */
export type ReceiptExtra = Partial<
  Pick<
    ReceiptMeta,
    'branchName' | 'cashierName' | 'tableLabel' | 'payments' | 'change' | 'footer' | 'othersDue'
  >
>;

type BusinessTexts = Partial<
  Pick<TenantSettings, 'receiptHeader' | 'receiptFooter' | 'receiptLogoUrl'>
>;

/**
 * The header and footer of a branch's receipts: the branch's own, else those of the business. Without
 * settings, as while they load, the plain ones.
 */
export const buildReceiptMeta = (
  settings: BranchSettings | null | undefined,
  business: BusinessTexts | undefined,
  { branchName, cashierName, tableLabel, payments, change, footer, othersDue }: ReceiptExtra = {},
): ReceiptMeta => ({
  businessName:
    filled(settings?.ticketHeaderText) ??
    filled(business?.receiptHeader) ??
    filled(branchName) ??
    'Kova POS',
  branchName: branchName ?? null,
  cashierName: cashierName ?? null,
  tableLabel: tableLabel ?? null,
  payments: payments ?? [],
  change: change ?? null,
  footer: filled(footer) ?? filled(settings?.ticketFooterText) ?? filled(business?.receiptFooter),
  ...(othersDue && { othersDue }),
  isBill: filled(footer) !== undefined,
  logoUrl: settings?.ticketShowLogo
    ? (settings.menuLogoUrl ?? business?.receiptLogoUrl ?? null)
    : null,
  // What the caller says there, as that it is no receipt yet, doesn't depend on the branch's taste.
  layoutConfig: filled(footer)
    ? { ...Object(settings?.receiptLayoutJson), showFooter: true }
    : (settings?.receiptLayoutJson ?? null),
  showTaxLine: isSwitchedOn(settings, 'receiptShowTaxLine'),
});

const filled = (text: string | null | undefined) => text?.trim() || undefined;
