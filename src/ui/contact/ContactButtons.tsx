import Phone from 'lucide-react-native/icons/phone';
import type { ReactNode } from 'react';
import { type Insets, StyleSheet, View } from 'react-native';
import { buildWhatsAppUrl } from '@/core/text/whatsApp';
import { Pressable } from '../motion/Pressable';
import { colors } from '../tokens';
import { openExternalLink } from './openExternalLink';
import { WhatsAppIcon } from './WhatsAppIcon';

type ContactAction = 'call' | 'whatsapp';

type ContactButtonsProps = {
  phone: string;
  actions?: readonly ContactAction[];
  /** Of the icons. */
  size?: number;
  /** Written into the chat, ready to be sent. */
  message?: string;
};

const GAP = 12;
const TOUCH_SIZE = 44;

export function ContactButtons({
  phone,
  actions = ['call', 'whatsapp'],
  size = 20,
  message,
}: ContactButtonsProps) {
  const chat = actions.includes('whatsapp') ? buildWhatsAppUrl(phone, message) : null;
  const canCall = actions.includes('call');
  return (
    <View style={styles.row}>
      {canCall && (
        <ContactButton
          label={`Llamar a ${phone}`}
          touchMargin={touchMargin(size, chat ? 'right' : undefined)}
          onPress={() =>
            openExternalLink(`tel:${phone.replace(/[^0-9]/g, '')}`, 'No se pudo iniciar la llamada')
          }
        >
          <Phone size={size} color={colors.accent} strokeWidth={2.2} />
        </ContactButton>
      )}
      {chat && (
        <ContactButton
          label={`Abrir WhatsApp con ${phone}`}
          touchMargin={touchMargin(size, canCall ? 'left' : undefined)}
          onPress={() => openExternalLink(chat, 'No se pudo abrir WhatsApp')}
        >
          <WhatsAppIcon size={size} />
        </ContactButton>
      )}
    </View>
  );
}

/** A finger's room around an icon that stops halfway to the button beside it. */
function touchMargin(size: number, neighbour?: 'left' | 'right'): Insets {
  const missing = Math.max(16, TOUCH_SIZE - size);
  const even = { top: missing / 2, bottom: missing / 2, left: missing / 2, right: missing / 2 };
  if (!neighbour) return even;
  const far = neighbour === 'left' ? 'right' : 'left';
  return { ...even, [neighbour]: GAP / 2, [far]: missing - GAP / 2 };
}

type ContactButtonProps = {
  label: string;
  touchMargin: Insets;
  onPress: () => Promise<boolean>;
  children: ReactNode;
};

function ContactButton({ label, touchMargin, onPress, children }: ContactButtonProps) {
  return (
    <Pressable
      role="button"
      aria-label={label}
      hitSlop={touchMargin}
      onPress={() => void onPress()}
      style={({ pressed }) => [styles.button, pressed && styles.pressed]}
    >
      {children}
    </Pressable>
  );
}

const styles = StyleSheet.create({
  row: { flexDirection: 'row', alignItems: 'center', gap: GAP },
  // Keeps the ring of the keyboard focus off the icon.
  button: { borderRadius: 4, outlineOffset: 4 },
  pressed: { opacity: 0.6 },
});
