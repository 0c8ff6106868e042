/*
 * Picks one of five layouts for the time without an open till: state unknown, no permission to
 * open, a required count, a skeleton while the count is first read, or the form for the opening
 * float. The count form and the decision to skip it are held here and handed down, so the counting
 * layout and the opening form work on the same values. Opening first saves a suggested count that
 * has been typed, then passes the float and any skip to the till. A skip that was refused stops
 * applying, which brings the required count back.
 */
import { useFocusEffect, useIsFocused } from 'expo-router';
import {
  type ComponentType,
  type ReactNode,
  useCallback,
  useEffect,
  useEffectEvent,
  useState,
} from 'react';
import { StyleSheet, View } from 'react-native';
import { useCan } from '@/core/permissions/grants';
import { PERMISSIONS } from '@/core/permissions/permissionKeys';
import { useCurrentBranchId } from '@/core/session/currentUserStore';
import { useChangedJustNow } from '@/core/timing/useChangedJustNow';
import { useFirstWait } from '@/core/timing/useFirstWait';
import { SalesWithoutTax } from '@/domain/branches/setup/SalesWithoutTax';
import { useAwaitedCount } from '@/domain/stock/opening-counts/openingCountQueries';
import { Button, DetailSkeleton, MoneyTextField, Screen, StateView, Text } from '@/ui';
import { SettlingRows } from '@/ui/list/SettlingRows';
import { space } from '@/ui/tokens';
import type { usePosSession } from '../usePosSession';
import { OpeningCountNudge } from './OpeningCountNudge';
import { OpeningCountPanel } from './OpeningCountPanel';
import { OpeningCountSkip } from './OpeningCountSkip';
import { useOpeningCountForm } from './useOpeningCountForm';
import { useSkippedCount } from './useSkippedCount';

type OpenSessionViewProps = {
  /** The header of the screens around, which lies above this layer. */
  Header: ComponentType<{ title: string; description: string }>;
  /**
   * The caller runs the hook and passes its result in. This view takes only these members of it
   * and holds no session state of its own.
   */
  till: Pick<
    ReturnType<typeof usePosSession>,
    | 'isUnknown'
    | 'lookAgain'
    | 'openSession'
    | 'isOpening'
    | 'openErrorMessage'
    | 'refusedSkip'
    | 'forgetRefusal'
  >;
  /** Stands below the form. */
  children?: ReactNode;
};

/** What a screen that needs a till shows while none is open. */
export function OpenSessionView({ Header, till, children }: OpenSessionViewProps) {
  const canOpen = useCan(PERMISSIONS.POS_OPEN_SESSION);
  const branchId = useCurrentBranchId();
  const count = useOpeningCountForm();
  const skipping = useSkippedCount(count.businessDate);
  // Kept as text in this component and not in the form below, so what was typed is still there
  // when a required count replaces the form and later gives way to it again.
  const [openingFloat, setOpeningFloat] = useState('');
  // What the server has turned down: the count is due again.
  const skipped = skipping.skipped === till.refusedSkip ? null : skipping.skipped;
  // The refused skip is recognised by object identity. Confirming once more builds a new object,
  // so even the same reason counts as a fresh decision and takes the count away again.
  const isCountDue = count.prompt === 'required' && !skipped;
  const isInFront = useIsFocused();
  // Whoever has begun to count hears at the end how that differs from a colleague's.
  const hasBegun = count.missing < count.items.length;
  // With 3 items, one readable quantity makes `missing` 2, which is below 3, so the count has
  // begun and the condition turns false. It is false as well for a user who may not open the till
  // and while another screen is in front.
  useAwaitedCount(branchId, isCountDue && canOpen && isInFront && !hasBegun);
  // While this holds, the button shows as loading and `open` returns early, so a press right after
  // the switch between count and form does not open a till.
  const isNewForm = useChangedJustNow(isCountDue);

  const isReading = useFirstWait(count.isLoading);
  // What is heard later stands below the button, which it would push away from a finger.
  const [isNudgedFirst, setNudgedFirst] = useState<boolean>();
  // Undefined means that the place is not decided yet. Setting state during render is fine here
  // because it happens once: afterwards the value is true or false and the condition no longer
  // holds. A prompt that turns to 'suggested' later leaves it false, and the reminder appears
  // below the button.
  if (!isReading && isNudgedFirst === undefined) setNudgedFirst(count.prompt === 'suggested');

  // The effect event calls the latest `till.forgetRefusal`, so the effects below can leave it out
  // of their dependencies and do not run their cleanup merely because the function is a new one.
  const forgetRefusal = useEffectEvent(till.forgetRefusal);
  // Only the returned cleanup matters: it runs when the screen loses focus or unmounts. The empty
  // dependency list keeps the callback stable, as otherwise it would also run after renders.
  useFocusEffect(useCallback(() => () => forgetRefusal(), []));
  // The refusal that brought up the count goes with it.
  useEffect(() => (isCountDue ? () => forgetRefusal() : undefined), [isCountDue]);

  // The exits start below the last hook, so the hooks run in the same order on every render. Their
  // own order counts too: an unknown state comes before the permission, since nobody can be told
  // that no till is open before that is known.
  if (till.isUnknown) return <UnknownTill Header={Header} onRetry={() => void till.lookAgain()} />;
  if (!canOpen) return <NoTill />;
  if (isCountDue) {
    return (
      <Screen
        header={
          <Header
            title="Conteo de apertura"
            description="Primero contá los productos limitados del día"
          />
        }
        contentStyle={styles.content}
        keyboardFocusClearance={space.xl}
      >
        <OpeningCountPanel form={count} />
        <OpeningCountSkip
          requireManagerPinToSkip={count.requireManagerPinToSkip}
          isPending={skipping.isPending}
          error={skipping.error}
          onConfirm={skipping.confirm}
        />
      </Screen>
    );
  }

  const header = (
    <Header title="Abrir caja" description="Ingresá el fondo inicial para empezar a vender" />
  );
  // The form waits for the first read, because only then is it settled whether the reminder stands
  // above or below the button.
  if (isReading) {
    return (
      <Screen header={header} contentStyle={styles.content}>
        <DetailSkeleton rows={6} />
      </Screen>
    );
  }

  const isBusy = till.isOpening || count.isSubmitting;
  const open = async () => {
    // A skip goes past `keep`, so nothing typed is saved along with it. Otherwise the till opens
    // only if `keep` answers true: with one of two suggested items filled in it answers false, the
    // till stays closed and the message about the unfinished count appears.
    if (isBusy || isNewForm || (!skipped && !(await count.keep()))) return;
    // An empty field opens the till with a float of 0, as `Number('')` is 0.
    till.openSession(Number(openingFloat), skipped);
  };
  return (
    <Screen header={header} contentStyle={styles.content} keyboardFocusClearance={space.xl}>
      {/* A colleague may count meanwhile, and the reminder goes. */}
      <SettlingRows order={count.prompt} style={styles.form}>
        {isNudgedFirst ? <OpeningCountNudge form={count} /> : null}
        {skipped ? (
          <Text variant="caption" tone="muted">{`Conteo omitido: ${skipped.reason}`}</Text>
        ) : null}
        <MoneyTextField
          label="Fondo inicial (CLP)"
          placeholder="0"
          editable={!isBusy}
          value={openingFloat}
          onChangeText={setOpeningFloat}
          onSubmitEditing={() => void open()}
        />
        {till.openErrorMessage ? (
          <Text tone="danger" aria-live="polite">
            {till.openErrorMessage}
          </Text>
        ) : null}
        {count.isUnfinished ? (
          <Text tone="danger" aria-live="polite">
            El conteo está a medias. Terminalo, o borrá lo anotado para abrir sin él.
          </Text>
        ) : null}
        <Button title="Abrir caja" loading={isBusy || isNewForm} onPress={() => void open()} />
        {isNudgedFirst ? null : <OpeningCountNudge form={count} />}
        {/* It is read apart, and must not push the button away from a finger. */}
        {branchId ? <SalesWithoutTax branchId={branchId} /> : null}
        {children}
      </SettlingRows>
    </Screen>
  );
}

type UnknownTillProps = Pick<OpenSessionViewProps, 'Header'> & { onRetry: () => void };

/** Whoever has changed to this branch by mistake finds the way back in the header. */
const UnknownTill = ({ Header, onRetry }: UnknownTillProps) => (
  <Screen scroll={false} header={<Header title="Caja" description="No se sabe si está abierta" />}>
    <View style={styles.notice}>
      <StateView
        error
        errorLabel="Sin conexión con el servicio no se sabe si hay una caja abierta, y sin caja no se vende. Cuando responda, sigue solo."
        onRetry={onRetry}
      />
    </View>
  </Screen>
);

const NoTill = () => (
  <Screen scroll={false}>
    <View style={styles.notice}>
      <Text variant="heading" role="heading" style={styles.centered}>
        No hay caja abierta
      </Text>
      <Text tone="muted" style={styles.centered}>
        Pedile a un encargado que abra la caja para empezar a vender.
      </Text>
    </View>
  </Screen>
);

const styles = StyleSheet.create({
  content: { width: '100%', maxWidth: 560, alignSelf: 'center', gap: space.lg },
  form: { gap: space.lg },
  notice: { flex: 1, alignItems: 'center', justifyContent: 'center', gap: space.sm },
  centered: { textAlign: 'center', maxWidth: 360 },
});
