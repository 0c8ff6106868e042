/*
 * Shows the cash figures of one till: opening float, expected cash, money moved in and out, and
 * takings by method for those who may close it. Three hooks read by session id, and the session
 * itself fills in while the figures are missing or can't be loaded. Unsent cash from this device's
 * queue is combined with the expected amount before it is shown. A value that can't be told
 * appears as a dash, never as zero.
 */
import ArrowDownLeft from 'lucide-react-native/icons/arrow-down-left';
import ArrowUpRight from 'lucide-react-native/icons/arrow-up-right';
import Banknote from 'lucide-react-native/icons/banknote';
import Coins from 'lucide-react-native/icons/coins';
import { StyleSheet, View } from 'react-native';
import { formatCLP } from '@/core/money/money';
import type { PosSession } from '@/domain/open-till/types';
import { ExpectedCashNotes } from '@/domain/till/ExpectedCashNotes';
import { expectedCashOf, inDrawer } from '@/domain/till/expectedCash';
import { useSessionExpectedCash, useSessionPaymentBreakdown } from '@/domain/till/tillQueries';
import { useUnsentCash } from '@/domain/till/unsentCash';
import { Text, useAppColor } from '@/ui';
import { colors, radius, space, withAlpha } from '@/ui/tokens';
import { CollectedByMethod } from '../../components/CollectedByMethod';
import { TillStat } from '../../components/TillStat';

/** What should be in a drawer, and how it came there. */
export function SessionArqueo({ session, canClose }: { session: PosSession; canClose: boolean }) {
  const appColor = useAppColor();
  // isLoadingError is true only when the first load failed. A failed refetch keeps the earlier
  // figures on screen without the error text.
  const { data: figures, isLoading, isLoadingError } = useSessionExpectedCash(session.id);
  // Hooks must run on each render, so the right to close is checked in the argument: without it
  // the id is null and the section by method has no items to show.
  const { data: breakdown } = useSessionPaymentBreakdown(canClose ? session.id : null);
  const unsentCash = useUnsentCash(session.id);
  // Null means that the amount can't be told. It then shows a dash and drops the notes below,
  // which would explain a number that isn't there. A real zero is still formatted as money.
  const expected = inDrawer(expectedCashOf(session, figures), unsentCash);
  return (
    <View style={styles.figures}>
      <View style={[styles.stats, { backgroundColor: withAlpha(appColor, 0.08) }]}>
        <TillStat
          icon={Coins}
          label="Fondo inicial"
          value={formatCLP(figures?.openingFloat ?? session.openingFloat)}
          color={colors.text}
        />
        <TillStat
          icon={Banknote}
          label="Efectivo esperado"
          value={expected === null ? '—' : formatCLP(expected)}
          color={appColor}
        />
      </View>
      {expected === null ? null : <ExpectedCashNotes session={session} unsentCash={unsentCash} />}
      <View style={styles.stats}>
        <TillStat
          icon={ArrowDownLeft}
          label="Ingresos"
          value={figures ? formatCLP(figures.cashIn) : '—'}
          color={colors.success}
        />
        <TillStat
          icon={ArrowUpRight}
          label="Egresos"
          value={figures ? formatCLP(figures.cashOut) : '—'}
          color={colors.danger}
        />
      </View>
      {breakdown?.items.length ? (
        <View>
          <Text variant="label" tone="muted">
            Cobrado por método
          </Text>
          <CollectedByMethod items={breakdown.items} />
        </View>
      ) : null}
      {isLoading ? (
        <Text variant="caption" tone="muted">
          Cargando arqueo…
        </Text>
      ) : null}
      {isLoadingError ? (
        <Text variant="caption" tone="danger">
          No se pudo cargar el arqueo (mostrando fondo inicial).
        </Text>
      ) : null}
    </View>
  );
}

/**
 * The field colour is only the default of stats: the upper pair puts its tint after it in the
 * style array, and the later entry wins.
 */
const styles = StyleSheet.create({
  figures: { gap: space.md },
  stats: {
    flexDirection: 'row',
    gap: space.sm,
    paddingVertical: space.md,
    borderRadius: radius.md,
    backgroundColor: colors.field,
  },
});
