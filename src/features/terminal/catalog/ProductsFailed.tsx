import { StyleSheet, View } from 'react-native';
import { failureOf } from '@/core/errors/failure';
import { httpStatusOf } from '@/core/errors/httpStatus';
import { Button } from '@/ui';
import { space } from '@/ui/tokens';
import { GridMessage } from './GridMessage';

/** Where it is known what to do about it, the way there comes first. */
export function ProductsFailed({ error, onRetry }: { error: unknown; onRetry?: () => void }) {
  const failure = failureOf(error, { log: false });
  const { action } = failure;
  const { title, description } = action || httpStatusOf(error) === 403 ? failure : UNEXPLAINED;
  return (
    <GridMessage isFailure title={title} caption={description}>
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
