/*
 * Gathers the letterhead of a report from the branch and its settings, either of which may be
 * absent. Texts are trimmed, and blank ones become null.
 */
import type { Branch, BranchSettings } from '@/domain/branches/types';
import type { ReportBrand } from './reportHtml';

type Settings = Pick<BranchSettings, 'ticketHeaderText' | 'ticketFooterText' | 'menuLogoUrl'>;
type Contact = Pick<Branch, 'name' | 'address' | 'city' | 'phone'>;

/** The names that customers know from their receipts. Nothing where there is no name to show. */
export function buildReportBrand(
  settings?: Settings,
  branch?: Partial<Contact>,
  generatedAt?: string,
): ReportBrand | undefined {
  const branchName = branch?.name?.trim() || null;
  // The header of the ticket wins over the branch's name. If both are the same, branchName becomes
  // null below, so the name is not printed twice.
  const businessName = settings?.ticketHeaderText?.trim() || branchName;
  if (!businessName) return undefined;
  // Missing parts are dropped before joining, so a branch with only a city and a phone gets no
  // stray separator.
  const contact = [branch?.address, branch?.city, branch?.phone].map((text) => text?.trim());
  return {
    businessName,
    branchName: branchName === businessName ? null : branchName,
    contactLine: contact.filter(Boolean).join(' · ') || null,
    logoUrl: settings?.menuLogoUrl ?? null,
    footer: settings?.ticketFooterText?.trim() || null,
    generatedAt: generatedAt ?? null,
  };
}
