/*
 * Turns a finished refunds and discounts report into stat tiles, a donut of the refunds and lists
 * of reasons and approvers. The two reason lists share one local component, which gets the
 * wording, icon and colour of its kind from outside. Nothing is fetched or kept here. A figure
 * that the report lacks shows as "—", and a list without rows disappears with its heading, because
 * `ReportGroup` renders nothing then.
 */
import BadgePercent from 'lucide-react-native/icons/badge-percent';
import Percent from 'lucide-react-native/icons/percent';
import ShieldCheck from 'lucide-react-native/icons/shield-check';
import Undo2 from 'lucide-react-native/icons/undo-2';
import { formatCLP } from '@/core/money/money';
import { counted } from '@/core/text/counted';
import type { RefundsDiscountsReport } from '@/domain/reports/useRefundsDiscounts';
import { StatGrid, StatTile } from '@/ui';
import type { Icon } from '@/ui/icon';
import { colors } from '@/ui/tokens';
import { ChartCard } from '../charts/ChartCard';
import { DonutChartView } from '../charts/DonutChartView';
import { REPORT_ROW_INSET, ReportGroup } from '../rows/ReportGroup';
import { ReportRow } from '../rows/ReportRow';
import { percentText, pesosOrNone, reasonText } from '../rows/reportTexts';

/**
 * Has to cope with a report whose lists are all empty, since the page lets such a period through.
 * The four tiles still show then, and everything below them drops out.
 */
export function RefundsContent({ report }: { report: RefundsDiscountsReport }) {
  // The amounts go two ways: `formatCLP` takes them as they come for the rows, while the donut
  // needs real numbers and gets them through `Number`.
  const { refundTotal, refundsByReason, discountTotal, discountsByReason, authorizedBy } = report;
  // The check on `refundsByReason` leaves out the whole donut card when there are no refunds,
  // which is why the card itself can be told `isEmpty={false}`. An approver whose name is null or
  // undefined is listed as "Sistema"; an empty name would stay empty, because `??` lets it pass.
  return (
    <>
      <StatGrid>
        <StatTile
          label="Devoluciones"
          value={pesosOrNone(refundTotal)}
          icon={Undo2}
          tone={colors.danger}
        />
        <StatTile
          label="Tasa refund"
          value={percentText(report.refundRatePct)}
          icon={Percent}
          tone={colors.danger}
        />
        <StatTile
          label="Descuentos"
          value={pesosOrNone(discountTotal)}
          icon={BadgePercent}
          tone={colors.warning}
        />
        <StatTile
          label="Desc. s/ventas"
          value={percentText(report.discountRatePct)}
          icon={Percent}
          tone={colors.warning}
        />
      </StatGrid>
      {refundsByReason.length > 0 ? (
        <ChartCard title="Devoluciones por motivo" isEmpty={false}>
          <DonutChartView
            data={refundsByReason.map(({ reason, amount }) => ({
              label: reasonText(reason),
              value: Number(amount),
            }))}
            valueFormatter={formatCLP}
            centerLabel="Devuelto"
          />
        </ChartCard>
      ) : null}
      <ReasonGroup
        title="Detalle de devoluciones"
        hint={pesosOrNone(refundTotal)}
        reasons={refundsByReason}
        countText={(count) => counted(count, 'devolución', 'devoluciones')}
        icon={Undo2}
        tone={colors.danger}
      />
      <ReasonGroup
        title="Descuentos por motivo"
        hint={pesosOrNone(discountTotal)}
        reasons={discountsByReason}
        countText={(count) => counted(count, 'descuento', 'descuentos')}
        icon={BadgePercent}
        tone={colors.warning}
      />
      <ReportGroup title="Autorizado por" inset={REPORT_ROW_INSET}>
        {authorizedBy.map(({ approverUserId, approverName, count }) => (
          <ReportRow
            key={approverUserId}
            icon={ShieldCheck}
            tone="#A78BFA"
            title={approverName ?? 'Sistema'}
            subtitle={counted(count, 'autorización', 'autorizaciones')}
          />
        ))}
      </ReportGroup>
    </>
  );
}

/**
 * What differs between refunds and discounts; the layout of the rows is the same for both.
 */
type ReasonGroupProps = {
  title: string;
  /**
   * The total beside the heading. A missing total arrives as "—", which isn't empty, so
   * `ReportGroup` still shows it.
   */
  hint: string;
  /**
   * Typed after the refunds but also given the discounts, so the two lists of the report must keep
   * compatible shapes or this stops compiling.
   */
  reasons: RefundsDiscountsReport['refundsByReason'];
  /**
   * Returns the count with its noun, because singular and plural differ for each kind.
   */
  countText: (count: number) => string;
  icon: Icon;
  tone: string;
};

/**
 * Keys the rows by the raw reason, so a reason may occur once per list. A null or empty one reads
 * "Sin motivo". Being a `const`, this exists only after the module has run down to here;
 * `RefundsContent` may use it from above because it does so while rendering.
 */
const ReasonGroup = ({ title, hint, reasons, countText, icon, tone }: ReasonGroupProps) => (
  <ReportGroup title={title} hint={hint} inset={REPORT_ROW_INSET}>
    {reasons.map(({ reason, count, amount }) => (
      <ReportRow
        key={reason}
        icon={icon}
        tone={tone}
        title={reasonText(reason)}
        subtitle={countText(count)}
        value={formatCLP(amount)}
      />
    ))}
  </ReportGroup>
);
