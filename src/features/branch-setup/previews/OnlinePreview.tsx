/*
 * Pairs a slightly turned phone tile with a caption that follows the online channel's switch: one
 * text when it is on, another when it is off.
 */
import Smartphone from 'lucide-react-native/icons/smartphone';
import { PreviewCard, PreviewRow, PreviewTile } from './PreviewCard';

export const OnlinePreview = ({ enabled }: { enabled: boolean }) => (
  <PreviewCard>
    <PreviewRow
      drawing={<PreviewTile icon={Smartphone} turn={-6} />}
      title="Tu local, también en su bolsillo"
      caption={
        enabled
          ? 'Canal online activado. Ahora elegí cómo recibir los pedidos.'
          : 'Tu menú puede llegar más lejos. Activá el canal cuando quieras.'
      }
    />
  </PreviewCard>
);
