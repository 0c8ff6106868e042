/*
 * Lists the businesses a login may enter, one pressable row for each, and reports the tenantId of
 * the pressed one through onSelect. It sends nothing itself: the parent runs the request and
 * passes its progress and failure back in, which appear below the rows.
 */
import ChevronRight from 'lucide-react-native/icons/chevron-right';
import Store from 'lucide-react-native/icons/store';
import { ActivityIndicator, StyleSheet, View } from 'react-native';
import { PressableScale, Text } from '@/ui';
import { authColors, font, radius, space } from '@/ui/tokens';
import { authStyles } from '../kit/authStyles';
import { refusalText } from '../rules/signInErrors';
import { LoginHeading } from './LoginHeading';
import type { WorkspaceSelection } from './loginAnswer';

type WorkspaceSelectorProps = {
  /**
   * The rows are keyed by tenantId, as two businesses may bear the same name.
   */
  data: WorkspaceSelection;
  onSelect: (tenantId: string) => void;
  /**
   * Disables every row, not just the pressed one, so a second choice cannot be made while the
   * first is under way.
   */
  isPending: boolean;
  /**
   * What the last choice ran into. The rows stay on screen beside it and can be pressed again once
   * nothing is pending.
   */
  error: Error | null;
};

export function WorkspaceSelector({ data, onSelect, isPending, error }: WorkspaceSelectorProps) {
  return (
    <View style={authStyles.body}>
      <LoginHeading
        title="Elegí tu empresa"
        subtitle="Tu correo tiene acceso a más de un negocio."
      />
      {data.workspaces.map(({ tenantId, name }) => (
        <PressableScale
          key={tenantId}
          role="button"
          aria-label={name}
          aria-disabled={isPending}
          disabled={isPending}
          scaleTo={0.98}
          onPress={() => onSelect(tenantId)}
          style={[styles.row, isPending && styles.waiting]}
        >
          <Store size={20} color={authColors.accent} />
          <Text numberOfLines={1} style={styles.name}>
            {name}
          </Text>
          <ChevronRight size={18} color={authColors.icon} />
        </PressableScale>
      ))}
      {isPending && (
        <View style={styles.progress}>
          <ActivityIndicator aria-hidden size="small" color={authColors.accent} />
          <Text variant="caption" style={{ color: authColors.textMuted }}>
            Cargando…
          </Text>
        </View>
      )}
      {error && (
        <Text variant="caption" role="alert" style={styles.error}>
          {refusalText(error)}
        </Text>
      )}
    </View>
  );
}

/**
 * A row has a fixed height of 56, so the name is held to one line. Its flex of 1 takes the width
 * left between the icons, which cuts a long name short and keeps the chevron at the edge.
 */
const styles = StyleSheet.create({
  row: {
    flexDirection: 'row',
    alignItems: 'center',
    gap: space.md,
    height: 56,
    paddingHorizontal: space.lg,
    borderRadius: radius.md,
    borderWidth: 1,
    borderColor: authColors.border,
    backgroundColor: authColors.surface,
  },
  waiting: { opacity: 0.55 },
  name: { flex: 1, fontWeight: font.weight.medium, color: authColors.text },
  progress: { flexDirection: 'row', justifyContent: 'center', gap: space.sm },
  error: { textAlign: 'center', color: authColors.danger },
});
