import { Text } from '@/ui';

/** In place of a button that charges. */
export const ChargedByOthers = ({ others }: { others: string | null }) =>
  others ? (
    <Text variant="caption" tone="muted" style={{ textAlign: 'center' }}>
      {`${others}.`}
    </Text>
  ) : null;
