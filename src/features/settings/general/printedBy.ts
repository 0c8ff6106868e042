import type { BranchSettings } from '@/domain/branches/types';

const isFilled = (text: string | null | undefined) => Boolean(text?.trim());

/** What a branch prints on its receipts: its own texts and logo come before those of the business. */
export function printedBy(settings: BranchSettings): string {
  const { ticketHeaderText, ticketFooterText, menuLogoUrl, ticketShowLogo } = settings;
  const own = [
    isFilled(ticketHeaderText) && 'encabezado',
    isFilled(ticketFooterText) && 'pie',
    ticketShowLogo && menuLogoUrl && 'logo',
  ].filter((part) => typeof part === 'string');
  const last = own.pop();
  const texts = last
    ? `Su propio ${own.length > 0 ? `${own.join(', ')} y ` : ''}${last}`
    : 'Lo de acá';
  return ticketShowLogo ? texts : `${texts} · sin logo`;
}
