/*
 * Takes the place of the form when the phone offers no NFC adapter: shows the reason, what to know
 * before buying tags and a button that closes the sheet.
 */
import { View } from 'react-native';
import { Button, Callout, Text } from '@/ui';
import { space } from '@/ui/tokens';
import { NFC_PLATFORM_NOTES } from '../nfcSupport';

/**
 * Each platform note serves as its own React key, so no two may be alike.
 */
export const NfcUnavailable = ({ reason, onClose }: { reason: string; onClose: () => void }) => (
  <>
    <Callout variant="danger" title="Todavía no se pueden grabar tags" description={reason} />
    <View style={{ gap: space.sm }}>
      <Text variant="label" tone="muted">
        Antes de comprar los tags
      </Text>
      {NFC_PLATFORM_NOTES.map((note) => (
        <Text key={note} variant="caption" tone="muted">
          · {note}
        </Text>
      ))}
    </View>
    <Text variant="caption" tone="muted">
      Mientras tanto, el cartel impreso funciona igual: lleva exactamente la misma dirección.
    </Text>
    <Button title="Entendido" variant="secondary" onPress={onClose} />
  </>
);
