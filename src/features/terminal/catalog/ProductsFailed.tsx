/*
 * Tells that the products couldn't be loaded and offers what can be done. `failureOf` turns the
 * error into a title, a description and perhaps an action. Those words are used only if there is
 * an action or the status is 403; otherwise a general text about the connection takes their place,
 * followed by one about the device's clock if the stored catalogue is too old.
 */
import { useSyncExternalStore } from 'react';
import { StyleSheet, View } from 'react-native';
import { hasTooOldCatalog } from '@/core/cache/catalogCache';
import { formatDateTime } from '@/core/dates/dates';
import { failureOf } from '@/core/errors/failure';
import { httpStatusOf } from '@/core/errors/httpStatus';
import { subscribeToClock } from '@/domain/live/clock/sharedClock';
import { Button } from '@/ui';
import { space } from '@/ui/tokens';
import { GridMessage } from './GridMessage';

/** Where it is known what to do about it, the way there comes first. */
export function ProductsFailed({ error, onRetry }: { error: unknown; onRetry?: () => void }) {
  const failure = failureOf(error, { log: false });
  const { action } = failure;
  // A 403 counts as explained even without an action, so its own words show and the clock isn't
  // mentioned.
  const isExplained = action !== undefined || httpStatusOf(error) === 403;
  const { title, description } = isExplained ? failure : UNEXPLAINED;
  // Called on each render, as a hook must be, though only the unexplained case uses its text. The
  // snapshot is a string and compares by value, so ticks that leave the shown minute as it is
  // cause no new render.
  const clockText = useClockText();
  // The filter drops a null clock text, so no blank lines trail the description.
  const caption = isExplained ? description : [description, clockText].filter(Boolean).join('\n\n');
  // Retrying is the secondary button when it stands alone and steps back to a ghost beside an
  // action.
  return (
    <GridMessage isFailure title={title} caption={caption}>
      <View style={styles.buttons}>
        {action ? <Button title={action.label} fullWidth={false} onPress={action.onPress} /> : null}
        {onRetry ? (
          <Button
            title="Reintentar"
            variant={action ? 'ghost' : 'secondary'}
            fullWidth={false}
            onPress={onRetry}
          />
        ) : null}
      </View>
    </GridMessage>
  );
}

/** The products may be on the device all the same, and count as too old by a wrong clock: perhaps only by its year. */
const useClockText = () =>
  useSyncExternalStore(subscribeToClock, () =>
    hasTooOldCatalog()
      ? `Este equipo marca el ${formatDateTime(Date.now())}. Si no es así, corregí la hora y volvé a abrir la app.`
      : null,
  );

const UNEXPLAINED = {
  title: 'No se pudieron cargar los productos.',
  description: 'Revisá la conexión. Si persiste, puede ser un problema del servidor.',
};

const styles = StyleSheet.create({
  buttons: {
    flexDirection: 'row',
    flexWrap: 'wrap',
    justifyContent: 'center',
    gap: space.sm,
    marginTop: space.sm,
  },
});
