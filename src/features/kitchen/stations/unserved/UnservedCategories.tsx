/*
 * Joins two answers into one notice: which categories no station receives, from
 * useUnservedCategories, and whether the kitchen gets its tickets on paper. The notice shows only
 * if something is missed, a station could take it and no paper does the job. The hook also
 * supplies the two actions behind the buttons, which only people who may edit get to see.
 */
import { StyleSheet, View } from 'react-native';
import { fewOf } from '@/core/text/fewOf';
import { Button, Callout } from '@/ui';
import { space } from '@/ui/tokens';
import { useHasTicketsOnPaper } from '../../board/useHasTicketsOnPaper';
import { useUnservedCategories } from './useUnservedCategories';

type UnservedCategoriesProps = {
  /** The station on screen. Missing where people set up the stations. */
  screenId?: string;
  startsFolded?: boolean;
};

/** Warns while there are dishes that no cook would read of, and offers to change that. */
export function UnservedCategories({ screenId, startsFolded }: UnservedCategoriesProps) {
  const missed = useUnservedCategories(screenId);
  const { names, hasNoCategory, station, canEdit, isSaving, receive, dismiss } = missed;
  // Without a screenId the person is setting up stations, so a printer of this device can't be
  // taken to stand beside the cooks.
  const hasPaper = useHasTicketsOnPaper({ isAwayFromCooks: screenId === undefined });
  // A station is missing when there is none that filters by category. Neither button would then
  // have anything to change.
  if (hasPaper || !station || names.length === 0) return null;
  // The description joins only the sentences that hold. Someone who may not edit, where an
  // existing category is missed, reads MISSED and ASK_FOR_IT.
  return (
    <Callout
      variant="warning"
      startsFolded={startsFolded}
      title={`Ninguna pantalla recibe ${fewOf(names)}`}
      description={[MISSED, hasNoCategory && GIVE_CATEGORY, !canEdit && receive && ASK_FOR_IT]
        .filter(Boolean)
        .join(' ')}
    >
      {canEdit ? (
        <View style={styles.actions}>
          {receive ? (
            <Button
              title={`Mostrar en ${station.name}`}
              variant="secondary"
              size="md"
              fullWidth={false}
              loading={isSaving}
              onPress={receive}
            />
          ) : null}
          <Button
            title="No se preparan"
            variant="ghost"
            size="md"
            fullWidth={false}
            disabled={isSaving}
            onPress={dismiss}
          />
        </View>
      ) : null}
    </Callout>
  );
}

const MISSED = 'Cuando se piden, en la cocina no aparecen y nadie los prepara.';
/**
 * Also shown beside the button that adds categories to a station, as that one can't help products
 * without any.
 */
const GIVE_CATEGORY = 'A los que no tienen categoría hay que ponerles una en el catálogo.';
const ASK_FOR_IT = 'Pedile a un encargado que los sume a una pantalla.';

const styles = StyleSheet.create({
  actions: { flexDirection: 'row', flexWrap: 'wrap', gap: space.sm, marginTop: space.xs },
});
