import { useModifierOptions } from '@/domain/catalog/modifiers/modifierOptionQueries';
import { Skeleton, Text } from '@/ui';
import { optionsSummary } from './optionsSummary';

type ModifierOptionsSummaryProps = {
  groupId: string;
  /** How many options it names. */
  max?: number;
};

/** A group's options in one line, for lists of groups. */
export function ModifierOptionsSummary({ groupId, max = 4 }: ModifierOptionsSummaryProps) {
  const { data: options, isLoading } = useModifierOptions(groupId);
  // As tall as the line that takes its place, or the groups below would move.
  if (isLoading) return <Skeleton width="65%" height={17} />;
  return (
    <Text variant="caption" tone={options?.length ? 'muted' : 'faint'} numberOfLines={1}>
      {options ? optionsSummary(options, max) : 'No se pudieron leer las opciones'}
    </Text>
  );
}
