import type { UseQueryResult } from '@tanstack/react-query';
import { Callout } from '@/ui';

type Choices = Pick<UseQueryResult, 'isLoadingError' | 'refetch'>;

/** Says that a field has nothing to choose from because its list could not be read. */
export function ChoicesProblem({ lists }: { lists: readonly Choices[] }) {
  const missing = lists.filter(({ isLoadingError }) => isLoadingError);
  if (missing.length === 0) return null;
  const readAgain = () => {
    for (const { refetch } of missing) void refetch();
  };
  return (
    <Callout
      variant="danger"
      title="No se pudieron cargar las opciones"
      action={{ label: 'Reintentar', onPress: readAgain }}
    />
  );
}
