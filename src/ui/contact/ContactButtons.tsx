/*
 * Shows round buttons that call a phone number or open a WhatsApp chat with it. ContactButtons
 * decides which of them appear and builds their links; ContactButton gives them a shared shape and
 * press effect. A press goes to openExternalLink, which shows a notice with the given title if the
 * link fails to open.
 */
import Phone from 'lucide-react-native/icons/phone';
import type { ReactNode } from 'react';
import { StyleSheet, View } from 'react-native';
import { buildWhatsAppUrl, phoneDigits } from '@/core/text/whatsApp';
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

/**
 * The pressable square keeps this side whatever `size` the icon has, and half of it as the radius
 * makes a circle.
 */
const TOUCH_SIZE = 44;

export function ContactButtons({
  phone,
  actions = ['call', 'whatsapp'],
  size = 20,
  message,
}: ContactButtonsProps) {
  // Null when the chat is not asked for. The button is drawn just when there is a link, so an
  // empty result from the builder hides it as well.
  const chat = actions.includes('whatsapp') ? buildWhatsAppUrl(phone, message) : null;
  const canCall = actions.includes('call');
  return (
    <View style={styles.row}>
      {canCall && (
        <ContactButton
          label={`Llamar a ${phone}`}
          onPress={() =>
            openExternalLink(`tel:${phoneDigits(phone)}`, 'No se pudo iniciar la llamada')
          }
        >
          <Phone size={size} color={colors.accent} strokeWidth={2.2} />
        </ContactButton>
      )}
      {chat && (
        <ContactButton
          label={`Abrir WhatsApp con ${phone}`}
          onPress={() => openExternalLink(chat, 'No se pudo abrir WhatsApp')}
        >
          <WhatsAppIcon size={size} />
        </ContactButton>
      )}
    </View>
  );
}

type ContactButtonProps = {
  label: string;
  /**
   * The answer is thrown away on press. That works because openExternalLink catches a failed
   * opening itself and answers false instead of rejecting.
   */
  onPress: () => Promise<boolean>;
  children: ReactNode;
};

function ContactButton({ label, onPress, children }: ContactButtonProps) {
  return (
    <Pressable
      role="button"
      aria-label={label}
      onPress={() => void onPress()}
      style={({ pressed }) => [styles.button, pressed && styles.pressed]}
    >
      {children}
    </Pressable>
  );
}

const styles = StyleSheet.create({
  row: { flexDirection: 'row', alignItems: 'center' },
  button: {
    width: TOUCH_SIZE,
    height: TOUCH_SIZE,
    alignItems: 'center',
    justifyContent: 'center',
    borderRadius: TOUCH_SIZE / 2,
    outlineOffset: -4,
  },
  pressed: { opacity: 0.6 },
});
