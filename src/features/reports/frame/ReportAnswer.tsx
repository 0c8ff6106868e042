import type { UseQueryResult } from '@tanstack/react-query';
import type { ReactNode } from 'react';
import { StyleSheet } from 'react-native';
import Animated, { type CSSTransitionProperties } from 'react-native-reanimated';
import { StateView } from '@/ui';
import type { Icon } from '@/ui/icon';
import { space } from '@/ui/tokens';

export type ReportAnswerProps<Report> = {
  query: UseQueryResult<Report>;
  errorLabel?: string;
  isEmpty: (report: Report) => boolean;
  emptyLabel: string;
  emptyIcon?: Icon;
  /** Draws one answer: tiles, charts and groups. */
  children: (report: Report) => ReactNode;
};

/** What the service answered. The figures stay until those of another period are there. */
export function ReportAnswer<Report>({
  query,
  errorLabel,
  isEmpty,
  emptyLabel,
  emptyIcon,
  children,
}: ReportAnswerProps<Report>) {
  const { data, isPending, isError, isFetching, isPlaceholderData, refetch } = query;
  return (
    <StateView
      loading={isPending || (isError && isFetching)}
      // Figures that could not be read again may be wrong by now.
      error={isError}
      errorLabel={errorLabel}
      onRetry={() => void refetch()}
      empty={data === undefined || isEmpty(data)}
      emptyLabel={emptyLabel}
      emptyIcon={emptyIcon}
    >
      {data === undefined ? null : (
        <Animated.View
          aria-busy={isPlaceholderData}
          style={[styles.body, FADING, isPlaceholderData && styles.outdated]}
        >
          {children(data)}
        </Animated.View>
      )}
    </StateView>
  );
}

/** Only a slow answer lets the figures of the last period fade. */
const FADING: CSSTransitionProperties = {
  transitionProperty: 'opacity',
  transitionDuration: 200,
  transitionDelay: 200,
};

const styles = StyleSheet.create({
  body: { gap: space.xl },
  outdated: { opacity: 0.45 },
});
