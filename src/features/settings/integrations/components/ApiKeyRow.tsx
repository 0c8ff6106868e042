/*
 * Draws one API key as a card: its name, badges for mode and type, a masked caption and the two
 * things that can be done to it. The row keeps no state and writes nothing itself. A press on an
 * action opens a confirmation first, and the callback of the parent runs from its `onConfirm`, so
 * `onRotate` and `onRevoke` can take consent as given. The wording of both questions sits in
 * constants below the components.
 */
import Ban from 'lucide-react-native/icons/ban';
import KeyRound from 'lucide-react-native/icons/key-round';
import RefreshCw from 'lucide-react-native/icons/refresh-cw';
import { StyleSheet, View } from 'react-native';
import { Badge, Card, confirmDestructive, Text } from '@/ui';
import type { Icon } from '@/ui/icon';
import { Pressable } from '@/ui/motion/Pressable';
import { colors, font, SWITCHED_OFF, space } from '@/ui/tokens';
import { type ApiKey, isRevoked } from '../apiKey';

type ApiKeyRowProps = {
  apiKey: ApiKey;
  disabled: boolean;
  /**
   * Called from the confirmation, not from the press itself, so the parent needs no second
   * question.
   */
  onRotate: () => void;
  onRevoke: () => void;
};

export function ApiKeyRow({ apiKey, disabled, onRotate, onRevoke }: ApiKeyRowProps) {
  const { name, mode, type, keyPrefix, last4, scopes } = apiKey;
  // Whatever is not LIVE gets the badge "Prueba", and below whatever is not SECRET gets "Pública".
  // The louder colours go to LIVE and SECRET.
  const isLive = mode === 'LIVE';
  const isSecret = type === 'SECRET';
  // Decides three things together: the card is dimmed, the caption ends in "REVOCADA" and both
  // actions go away. A key with last4 "90ad" and 3 scopes reads "····90ad · 3 permiso(s)" after
  // its prefix, and gains " · REVOCADA" once it is over.
  const isOver = isRevoked(apiKey);
  return (
    <Card style={[styles.card, isOver && SWITCHED_OFF]}>
      <View style={styles.heading}>
        <KeyRound size={16} color={isSecret ? colors.warning : colors.textMuted} />
        <Text numberOfLines={1} style={styles.name}>
          {name}
        </Text>
        <View style={styles.badges}>
          <Badge
            label={isLive ? 'Producción' : 'Prueba'}
            color={isLive ? colors.danger : undefined}
          />
          <Badge
            label={isSecret ? 'Secreta' : 'Pública'}
            color={isSecret ? colors.warning : undefined}
          />
        </View>
      </View>
      <Text variant="caption" tone="faint">
        {`${keyPrefix}····${last4} · ${scopes.length} permiso(s)${isOver ? ' · REVOCADA' : ''}`}
      </Text>
      {isOver ? null : (
        <View style={styles.actions}>
          <Action
            icon={RefreshCw}
            label="Rotar"
            of={name}
            disabled={disabled}
            onPress={() => confirmDestructive({ ...ROTATION, onConfirm: onRotate })}
          />
          <Action
            icon={Ban}
            color={colors.danger}
            label="Revocar"
            of={name}
            disabled={disabled}
            onPress={() => confirmDestructive({ ...REVOCATION, onConfirm: onRevoke })}
          />
        </View>
      )}
    </Card>
  );
}

type ActionProps = {
  icon: Icon;
  color?: string;
  label: string;
  /**
   * Name of the key, used just for the accessible label: "Rotar Sistema contable" tells apart
   * buttons that look alike in a list.
   */
  of: string;
  disabled: boolean;
  onPress: () => void;
};

/**
 * `disabled` goes to the press handling and to `aria-disabled`, and it also fades the button just
 * as a press does.
 */
const Action = ({
  icon: Glyph,
  color = colors.textMuted,
  label,
  of,
  disabled,
  onPress,
}: ActionProps) => (
  <Pressable
    role="button"
    aria-label={`${label} ${of}`}
    aria-disabled={disabled}
    disabled={disabled}
    onPress={onPress}
    style={({ pressed }) => [styles.action, (pressed || disabled) && styles.faint]}
  >
    <Glyph size={16} color={color} />
    <Text variant="caption" style={styles.strong}>
      {label}
    </Text>
  </Pressable>
);

/**
 * Spread into the confirmation when the button is pressed, with `onConfirm` added there. The
 * message has to warn of the outage, since rotation replaces the key at once, with no time when
 * both work.
 */
const ROTATION = {
  title: 'Rotar la llave',
  message:
    'Se emite una llave nueva y la actual deja de servir al instante. Todo lo que la esté usando se corta hasta que lo actualices.',
  confirmLabel: 'Rotar',
};

const REVOCATION = {
  title: 'Revocar la llave',
  message: 'Deja de servir al instante y no se puede deshacer. Lo que la esté usando se corta.',
  confirmLabel: 'Revocar',
};

const styles = StyleSheet.create({
  card: { gap: space.sm },
  heading: { flexDirection: 'row', flexWrap: 'wrap', alignItems: 'center', gap: space.sm },
  // With less room than this the badges go below.
  name: { flexGrow: 1, flexShrink: 1, flexBasis: 200, fontWeight: font.weight.medium },
  badges: { flexDirection: 'row', gap: space.sm },
  actions: { flexDirection: 'row', gap: space.xl },
  action: { minHeight: 44, flexDirection: 'row', alignItems: 'center', gap: space.sm },
  strong: { fontWeight: font.weight.medium },
  faint: { opacity: 0.5 },
});
