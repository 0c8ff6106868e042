/*
 * Composes the kitchen's ticket board with its header, screen picker and notices, and the states
 * that stand in for it while it loads, fails or can't be shown. useKdsBoardPage supplies tickets,
 * screens and flags. The page boils these down to one choice between board and waiting view, which
 * also settles the padding and the picker's place.
 */
import { router } from 'expo-router';
import ChefHat from 'lucide-react-native/icons/chef-hat';
import Lock from 'lucide-react-native/icons/lock';
import { useEffect } from 'react';
import { StyleSheet } from 'react-native';
import { useCan } from '@/core/permissions/grants';
import { keepAwake } from '@/platform/keepAwake';
import { SubAppHeader } from '@/shell/header/SubAppHeader';
import { useImmersive } from '@/shell/immersiveMode';
import { Button, Screen, StateView, Text } from '@/ui';
import { colors, space } from '@/ui/tokens';
import { KitchenCompletionModeCallout } from '../stations/completion-mode/KitchenCompletionModeCallout';
import { UnservedCategories } from '../stations/unserved/UnservedCategories';
import { CancelledTickets } from './cancelled/CancelledTickets';
import { ImmersiveToggle } from './components/ImmersiveToggle';
import { KdsBoard } from './components/KdsBoard';
import { OutdatedNotice } from './components/OutdatedNotice';
import { kdsBoardEmptyMessage } from './station/kdsBoardEmptyMessage';
import { ScreenPicker } from './station/ScreenPicker';
import { useHasTicketsOnPaper } from './useHasTicketsOnPaper';
import { useKdsBoardPage } from './useKdsBoardPage';

export function KdsBoardPage() {
  const page = useKdsBoardPage();
  const isImmersive = useImmersive(({ enabled }) => enabled);
  const canConfigure = useCan('BRANCH_SETTINGS_EDIT');
  // Where tickets also go to paper, the callout about the completion mode is left out.
  const hasPaper = useHasTicketsOnPaper();
  // The short arrow passes on what hold() returns, which React takes as the clean-up for
  // unmounting; braces around the call would drop it. The empty list keeps it to one hold for as
  // long as the page is mounted.
  useEffect(() => keepAwake.hold(), []);

  // Empty means that no screen exists or that reading is not permitted, not that there are no
  // tickets: a screen with zero orders still shows its board.
  const isEmpty = !page.hasScreen || page.permissionDenied;
  // Built from the same three conditions that StateView gets, and the two must stay in step. With
  // permissionDenied, for example, this is false: the picker stands above the lock and its
  // message. Were they to differ, the picker could show twice or not at all.
  const showsBoard = !page.isLoading && !page.isError && !isEmpty;
  // The canConfigure flag comes after the spread, so it would win over a field of the same name in
  // page.
  const { label, showConfigAction } = kdsBoardEmptyMessage({ ...page, canConfigure });
  // One element for two places, above the waiting view or inside the board. React mounts it anew
  // when it moves between them, so state kept within the picker doesn't outlast the switch.
  const stations = (
    <ScreenPicker screens={page.screens} value={page.screenId} onChange={page.selectScreen} />
  );
  // The age of the tickets is compared with null and not tested for truth, so a time of 0 would
  // count as outdated too.
  return (
    <Screen
      scroll={false}
      header={
        <SubAppHeader
          title="Cocina"
          description={page.selectedScreen?.name ?? 'Comandas en vivo'}
          actions={<ImmersiveToggle />}
        />
      }
      contentStyle={showsBoard ? styles.board : styles.waiting}
    >
      {/* Where one can't be read, the way leads back to another one. */}
      {showsBoard ? null : stations}
      <StateView
        loading={page.isLoading}
        skeletonRows={4}
        error={page.isError}
        errorLabel="No se pudieron cargar las comandas."
        onRetry={page.refetch}
        empty={isEmpty}
        emptyIcon={page.permissionDenied ? Lock : ChefHat}
        emptyLabel={label}
        emptyAction={
          showConfigAction && (
            <Button
              title="Configurar pantallas"
              variant="secondary"
              fullWidth={false}
              onPress={() => router.push('/kds-screens')}
            />
          )
        }
      >
        <KdsBoard
          orders={page.orders}
          alertAfter={page.alertAfter}
          screenId={page.screenId}
          immersive={isImmersive}
          isSwitchedOff={page.isSwitchedOff}
          isOutdated={page.outdatedSince !== null}
          picker={
            <>
              {stations}
              <CancelledTickets />
              {page.outdatedSince === null ? null : <OutdatedNotice since={page.outdatedSince} />}
            </>
          }
          notices={
            <>
              {page.screenFallbackNotice ? (
                <Text variant="caption" style={styles.fallback}>
                  {page.screenFallbackNotice}
                </Text>
              ) : null}
              {hasPaper ? null : <KitchenCompletionModeCallout startsFolded />}
              <UnservedCategories screenId={page.screenId} startsFolded />
            </>
          }
        />
      </StateView>
    </Screen>
  );
}

/**
 * In React Native a paddingTop beats padding, whichever comes first. Zeroing padding alone would
 * therefore leave in force any paddingTop that the style is merged with.
 */
const styles = StyleSheet.create({
  // The tickets scroll under the header.
  board: { padding: 0, paddingTop: 0 },
  waiting: { gap: space.md },
  fallback: { color: colors.warning },
});
