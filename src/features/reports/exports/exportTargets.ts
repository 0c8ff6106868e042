import { NAV_ICONS } from '@/shell/navIcons';
import type { Icon } from '@/ui/icon';
import { type ReportAccess, reportsFor } from '../home/reportsFor';

export type ExportTarget = {
  /** The report's place in the service. */
  path: string;
  label: string;
  hint: string;
  icon: Icon;
  /** What the names of its files begin with. */
  file: string;
};

/** The reports that somebody may take home as a file. */
export const exportTargetsFor = (access: ReportAccess): ExportTarget[] =>
  reportsFor(access, [
    'sales',
    'top-products',
    'payment-methods',
    'margin',
    'cash-variance',
    'cashier-performance',
  ]).flatMap(({ label, icon, menu, file }) =>
    file
      ? {
          path: file.path,
          label: file.label ?? menu.label ?? label,
          hint: file.hint ?? menu.hint,
          icon: NAV_ICONS[menu.icon ?? icon],
          file: file.name,
        }
      : [],
  );
