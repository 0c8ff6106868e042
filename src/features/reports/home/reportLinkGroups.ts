/*
 * Builds the groups of links for the reports menu. Reports come from reportsFor according to the
 * permissions and are sorted into three groups by purpose, between two fixed groups for advice and
 * export.
 */
import Download from 'lucide-react-native/icons/download';
import Lightbulb from 'lucide-react-native/icons/lightbulb';
import { type ReportGroup, type ReportTone, reportPath } from '@/core/navigation/reports';
import { NAV_ICONS } from '@/shell/navIcons';
import type { PageLinkGroup } from '@/shell/pages/LinkGroups';
import { colors } from '@/ui/tokens';
import { type ReportAccess, reportsFor } from './reportsFor';

/**
 * Reports name a tone, and this table gives its color; the Record type demands an entry for each
 * ReportTone.
 */
const TONES: Readonly<Record<ReportTone, string>> = {
  accent: colors.accent,
  success: colors.success,
  warning: colors.warning,
  danger: colors.danger,
  sky: '#38BDF8',
  violet: '#A78BFA',
  teal: '#2DD4BF',
};

const ADVICE: PageLinkGroup = {
  title: 'Recomendado',
  links: [
    {
      label: 'Sugerencias',
      hint: 'Qué hacer con estos números',
      to: '/reports/insights',
      icon: Lightbulb,
      tone: TONES.violet,
    },
  ],
};

const EXPORT: PageLinkGroup = {
  title: 'Exportar',
  links: [
    {
      label: 'Exportar datos',
      hint: 'Cualquier reporte en CSV o XLSX',
      to: '/reports/export',
      icon: Download,
      tone: TONES.sky,
    },
  ],
};

/** The reports that somebody may open, by what they are for. */
export function reportLinkGroups(access: ReportAccess): PageLinkGroup[] {
  const reports = reportsFor(access, ['sales', 'top-products', 'payment-methods']);
  // Keeps the order of the reports within a group. A menu's own label and icon go before the
  // general ones.
  const groupOf = (group: ReportGroup, title: string): PageLinkGroup => ({
    title,
    links: reports
      .filter((report) => report.group === group)
      .map(({ name, label, icon, menu }) => ({
        label: menu.label ?? label,
        hint: menu.hint,
        to: reportPath(name),
        icon: NAV_ICONS[menu.icon ?? icon],
        tone: TONES[menu.tone],
      })),
  });
  // The fixed groups always have a link, so it takes reports.length to hide them from somebody
  // without reports. With analysis reports alone, three groups remain: Recomendado, Análisis and
  // Exportar.
  return [
    ADVICE,
    groupOf('analysis', 'Análisis'),
    groupOf('control', 'Rentabilidad y control'),
    groupOf('closing', 'Cierres'),
    EXPORT,
  ].filter(({ links }) => reports.length > 0 && links.length > 0);
}
