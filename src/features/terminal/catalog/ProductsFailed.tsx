import { StyleSheet, View } from 'react-native';
import { navigate } from '@/core/api/apiClient';
import { extractErrorCode, extractErrorMessage } from '@/core/errors/errorMessage';
import { errorRecoveryTarget } from '@/core/errors/errorToast';
import { httpStatusOf } from '@/core/errors/httpStatus';
import { Button } from '@/ui';
import { space } from '@/ui/tokens';
import { GridMessage } from './GridMessage';

/** Where it is known what to do about it, the way there comes first. */
export function ProductsFailed({ error, onRetry }: { error: unknown; onRetry?: () => void }) {
  const target = errorRecoveryTarget(extractErrorCode(error));
  const isExplained = target !== undefined || httpStatusOf(error) === 403;
  const { title, description } = isExplained
    ? extractErrorMessage(error, { log: false })
    : UNEXPLAINED;
  return (
    <GridMessage isFailure title={title} caption={description}>
      <View style={styles.buttons}>
        {target ? (
          <Button
            title={target.label}
            fullWidth={false}
            onPress={() => navigate({ to: target.to })}
          />
        ) : null}
        {onRetry ? (
          <Button
            title="Reintentar"
            variant={target ? 'ghost' : 'secondary'}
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
