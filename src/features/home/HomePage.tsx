/*
 * Builds the home screen from the result of one dashboard hook. HomePage holds the frame: the
 * branch row, the update callouts, the error callout and two sheets. Day draws the cards, each
 * under its own condition, and sends their routes through open. While an answer is awaited a
 * skeleton takes the place of Day; once the wait is over Day is drawn even beneath the error
 * callout, with whatever the hook has.
 */
import { type Href, router } from 'expo-router';
import { Children, isValidElement, type ReactNode, useState } from 'react';
import { StyleSheet, View } from 'react-native';
import { PlainPage } from '@/shell/pages/PlainPage';
import { usePull, useReadAtReturn } from '@/shell/pages/pageQuery';
import { BranchPickerSheet } from '@/shell/rail/BranchPickerSheet';
import { NewVersionCallout } from '@/shell/updates/NewVersionCallout';
import { OtaReadyCallout } from '@/shell/updates/OtaReadyCallout';
import { AnimatedListItem, Callout, Text } from '@/ui';
import { space } from '@/ui/tokens';
import { ActiveShiftsCard } from './components/ActiveShiftsCard';
import { AttentionCard } from './components/AttentionCard';
import { BranchRow } from './components/BranchRow';
import { HomeSkeleton } from './components/HomeSkeleton';
import { OnboardingCard } from './components/OnboardingCard';
import { OpenTillCard } from './components/OpenTillCard';
import { QuickActions } from './components/QuickActions';
import { RecentClosuresCard } from './components/RecentClosuresCard';
import { SalesCard } from './components/SalesCard';
import { SetGoalSheet } from './components/SetGoalSheet';
import { TopProductsCard } from './components/TopProductsCard';
import { useHomeDashboard } from './dashboard/useHomeDashboard';
import { useUncheckedClosings } from './useUncheckedClosings';

/**
 * Taken from the hook itself, so that a field added there reaches Day without a second list of
 * types.
 */
type Home = ReturnType<typeof useHomeDashboard>;

/**
 * Cards hand over plain strings, and the cast takes them past the type check of the routes. A
 * route added to a card has to be tried by hand.
 */
const open = (href: string) => router.push(href as Href);

/** The active branch's day at a glance, and what in it waits for somebody. */
export function HomePage() {
  const home = useHomeDashboard();
  // One pull object serves the page's gesture and the retry button of the error callout, so both
  // ways lead through the same refreshing flag.
  const pulling = usePull(home);
  // A card may have led to where its matter was just settled.
  useReadAtReturn({ ...home, isStale: true });
  // A pull with no data behind it, as after a failed first read. It counts as waiting: the error
  // callout goes and the skeleton comes back. A pull with data present leaves the cards standing.
  const isAskedAgain = pulling.refreshing && !home.data;
  const isAwaited = home.isPending || isAskedAgain;
  // Each sheet is mounted just while its flag is true, so what it holds in its own state starts
  // afresh at every opening.
  const [isPickingBranch, setPickingBranch] = useState(false);
  const [isSettingGoal, setSettingGoal] = useState(false);
  return (
    <PlainPage title={home.greeting} description="Tu negocio en un vistazo" pulling={pulling}>
      <View style={styles.column}>
        <BranchRow
          branch={home.branch}
          isDayShown={!isAwaited}
          onChange={() => setPickingBranch(true)}
        />
        <OtaReadyCallout />
        <NewVersionCallout />
        {home.isError && !isAskedAgain ? (
          <Callout
            variant="danger"
            title="No se pudo cargar el resumen"
            description="Revisá la conexión y reintentá."
            action={{ label: 'Reintentar', onPress: pulling.onRefresh }}
          />
        ) : null}
        {isAwaited ? <HomeSkeleton /> : <Day home={home} onSetGoal={() => setSettingGoal(true)} />}
      </View>
      {isPickingBranch ? <BranchPickerSheet open onClose={() => setPickingBranch(false)} /> : null}
      {isSettingGoal ? (
        <SetGoalSheet
          current={home.goal}
          onSave={home.setGoal}
          onClose={() => setSettingGoal(false)}
        />
      ) : null}
    </PlainPage>
  );
}

/**
 * Draws an animated group, the top products and a second animated group. OneAfterAnother drops the
 * cards that are null before it counts, so the sales card has index 1 below the onboarding card
 * and index 0 without it. Its key stays the same in both cases, and so the card is moved, not
 * mounted again. Each card therefore needs a key of its own within its group. The second group
 * counts from 0 again.
 */
function Day({ home, onSetGoal }: { home: Home; onSetGoal: () => void }) {
  const { data, caps, quickActions } = home;
  // Without data the three fields are undefined and their cards stay away. The same goes for the
  // top products: a missing total becomes NaN and "0.00" becomes 0, neither of which is above 0,
  // while "7900.00" is.
  const { salesToday, cashSession, date } = data ?? {};
  const activeShifts = data?.activeShifts ?? [];
  const recentClosures = data?.recentClosures ?? [];
  // A failed read can't tell whether there is anything to show, so the empty text isn't used
  // beside an error.
  const isEmpty = !salesToday && quickActions.length === 0 && !home.isError;
  // Used twice, for the card and for the question about unchecked closings, so that the two can't
  // disagree.
  const hasClosures = caps.canCash && recentClosures.length > 0;
  // Called on every render, since a hook can't stand behind a condition. The flag tells it whether
  // there are closings to ask about.
  const uncheckedIds = useUncheckedClosings(hasClosures);
  return (
    <>
      <OneAfterAnother>
        {home.isNewTenant ? (
          <OnboardingCard key="onboarding" steps={home.onboardingSteps} onNavigate={open} />
        ) : null}
        {caps.canSales && salesToday ? (
          <SalesCard
            key="sales"
            sales={salesToday}
            goal={home.goal}
            onSetGoal={onSetGoal}
            onPress={() => open('/reports')}
          />
        ) : null}
        {quickActions.length > 0 ? (
          <QuickActions key="actions" actions={quickActions} onNavigate={open} />
        ) : null}
        {home.attentionOrder.map((name) => (
          <AttentionCard key={name} name={name} home={home} onNavigate={open} />
        ))}
        {caps.canCash && cashSession ? (
          <OpenTillCard key="till" till={cashSession} onPress={() => open('/pos-session')} />
        ) : null}
      </OneAfterAnother>
      {caps.canSales && date && Number(salesToday?.total) > 0 ? (
        <TopProductsCard date={date} onPress={() => open('/reports/top-products')} />
      ) : null}
      <OneAfterAnother>
        {caps.canOpenShifts && activeShifts.length > 0 ? (
          <ActiveShiftsCard
            key="shifts"
            shifts={activeShifts}
            onPress={() => open('/team/shifts')}
          />
        ) : null}
        {hasClosures ? (
          <RecentClosuresCard
            key="closures"
            closures={recentClosures}
            timeZone={home.branch.timeZone}
            uncheckedIds={uncheckedIds}
            onPress={() => open('/pos-session')}
          />
        ) : null}
        {isEmpty ? (
          <Text key="empty" tone="muted" style={styles.empty}>
            Sin datos para mostrar todavía.
          </Text>
        ) : null}
      </OneAfterAnother>
    </>
  );
}

/** A card that comes or goes leaves the others where they are. */
const OneAfterAnother = ({ children }: { children: ReactNode }) =>
  Children.toArray(children).map((card, index) => (
    <AnimatedListItem key={isValidElement(card) ? card.key : index} index={index}>
      {card}
    </AnimatedListItem>
  ));

const styles = StyleSheet.create({
  column: { gap: space.lg },
  empty: { textAlign: 'center' },
});
