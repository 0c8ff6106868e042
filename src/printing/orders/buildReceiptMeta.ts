import type { BranchSettings } from '@/domain/branches/types';
import type { ReceiptMeta } from '../documents/formatReceipt';

/** What the place of a sale adds to what the branch has set. */
export type ReceiptExtra = Partial<
  Pick<ReceiptMeta, 'branchName' | 'cashierName' | 'tableLabel' | 'payments' | 'change' | 'footer'>
>;

/** The header and footer of a branch's receipts. Without settings, as while they load, the plain ones. */
export const buildReceiptMeta = (
  settings: BranchSettings | null | undefined,
  { branchName, cashierName, tableLabel, payments, change, footer }: ReceiptExtra = {},
): ReceiptMeta => ({
  businessName: filled(settings?.ticketHeaderText) ?? filled(branchName) ?? 'Kova POS',
  branchName: branchName ?? null,
  cashierName: cashierName ?? null,
  tableLabel: tableLabel ?? null,
  payments: payments ?? [],
  change: change ?? null,
  footer: filled(footer) ?? filled(settings?.ticketFooterText),
  logoUrl: settings?.ticketShowLogo ? (settings.menuLogoUrl ?? null) : null,
  layoutConfig: settings?.receiptLayoutJson ?? null,
  showTaxLine: settings?.receiptShowTaxLine,
});

const filled = (text: string | null | undefined) => text?.trim() || undefined;
