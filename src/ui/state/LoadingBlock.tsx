import type { ReactNode } from 'react';
import { View } from 'react-native';

type LoadingBlockProps = { rows: number; gap: number; renderRow: (index: number) => ReactNode };

/** Placeholder rows that a screen reader meets as one element. */
export function LoadingBlock({ rows, gap, renderRow }: LoadingBlockProps) {
  return (
    <View accessible role="status" aria-label="Cargando…" aria-busy style={{ gap }}>
      {Array.from({ length: rows }, (_, index) => renderRow(index))}
    </View>
  );
}
