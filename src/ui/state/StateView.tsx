/*
 * Shows one state of a view at a time, checked in the order loading, error, empty, content.
 * Failure and emptiness share one block of graphic, label and whatever helps, while loading hands
 * over to the skeleton list. The failure also reads the device's network state, so that the text
 * can name the cause.
 */
import CloudOff from 'lucide-react-native/icons/cloud-off';
import Inbox from 'lucide-react-native/icons/inbox';
import type { ReactNode } from 'react';
import { StyleSheet, View } from 'react-native';
import { useOfflineStatus } from '@/core/device/useOfflineStatus';
import { Button } from '../button/Button';
import type { Icon } from '../icon';
import { useBreakpoint } from '../layout/useBreakpoint';
import { Appear } from '../motion/Appear';
import { Text } from '../text/Text';
import { colors, space } from '../tokens';
import { SkeletonList } from './SkeletonList';

type StateViewProps = {
  loading?: boolean;
  error?: boolean;
  empty?: boolean;
  errorLabel?: string;
  emptyLabel?: string;
  emptyIcon?: Icon;
  errorIcon?: Icon;
  skeletonRows?: number;
  onRetry?: () => void;
  /** What to do about the emptiness, such as a button. */
  emptyAction?: ReactNode;
  /** Takes the place of the icon. */
  emptyGraphic?: ReactNode;
  children?: ReactNode;
};

/** One of four: placeholders, the failure, the emptiness or the content. */
export function StateView({
  loading,
  error,
  empty,
  errorLabel = 'No se pudo cargar.',
  emptyLabel = 'Todavía no hay nada acá.',
  emptyIcon = Inbox,
  errorIcon = CloudOff,
  skeletonRows = 6,
  onRetry,
  emptyAction,
  emptyGraphic,
  children,
}: StateViewProps) {
  // Comes first, so that a retry with loading set hides the old error. Content that was showing is
  // unmounted and loses its own state.
  if (loading) return <SkeletonList rows={skeletonRows} />;
  if (error) {
    return (
      <StateBlock graphic={<StateHalo icon={errorIcon} color={colors.danger} />} label={errorLabel}>
        <MissingNetwork />
        {onRetry && (
          <Button title="Reintentar" variant="secondary" fullWidth={false} onPress={onRetry} />
        )}
      </StateBlock>
    );
  }
  if (empty) {
    // Only null or undefined falls back to the halo.
    const graphic = emptyGraphic ?? <StateHalo icon={emptyIcon} color={colors.accent} />;
    return (
      <StateBlock graphic={graphic} label={emptyLabel}>
        {emptyAction}
      </StateBlock>
    );
  }
  return children;
}

/** Whoever reads only that something didn't load looks for the cause in the wrong place. */
function MissingNetwork() {
  const { isOffline } = useOfflineStatus();
  if (!isOffline) return null;
  return (
    <Text variant="caption" style={styles.label}>
      Este equipo está sin conexión de red.
    </Text>
  );
}

type StateBlockProps = { graphic: ReactNode; label: string; children?: ReactNode };

/**
 * On a low screen the graphic goes, even one the caller passed in, and the low style follows the
 * block style so that its smaller padding wins.
 */
function StateBlock({ graphic, label, children }: StateBlockProps) {
  const { isLow } = useBreakpoint();
  return (
    <Appear duration={320} aria-live="polite" style={[styles.block, isLow && styles.low]}>
      {isLow ? null : graphic}
      <Text tone="muted" style={styles.label}>
        {label}
      </Text>
      {children}
    </Appear>
  );
}

/**
 * Discs of 112, 80 and 56 points lie inside each other, leaving rings 16 and 12 wide. Their faint
 * tints add up towards the middle. The suffixes are hex alpha, so the colour has to be a six-digit
 * hex value.
 */
function StateHalo({ icon: Glyph, color }: { icon: Icon; color: string }) {
  return (
    <View aria-hidden style={[styles.disc, disc(112), { backgroundColor: `${color}08` }]}>
      <View style={[styles.disc, disc(80), { backgroundColor: `${color}12` }]}>
        <View style={[styles.disc, disc(56), { backgroundColor: `${color}24` }]}>
          <Glyph size={24} color={color} />
        </View>
      </View>
    </View>
  );
}

/**
 * Half the size as radius makes a full circle, 28 for a disc of 56.
 */
const disc = (size: number) => ({ width: size, height: size, borderRadius: size / 2 });

const styles = StyleSheet.create({
  block: {
    alignItems: 'center',
    justifyContent: 'center',
    gap: space.lg,
    paddingHorizontal: space.xl,
    paddingVertical: space.xxl,
  },
  // On a turned phone, what to do about it would lie behind the dock.
  low: { paddingVertical: space.sm },
  label: { maxWidth: 360, textAlign: 'center' },
  disc: { alignItems: 'center', justifyContent: 'center' },
});
