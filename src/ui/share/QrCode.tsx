import type { ComponentProps } from 'react';
import { View } from 'react-native';
import type Drawing from 'react-native-qrcode-svg';
import { lateCode } from '@/platform/screenCode/lateCode';
import { useLateCode } from '../late/useLateCode';

/** Asked for by the first screen that may show a code, and not by the app's start. */
const drawing = lateCode(async () => (await import('react-native-qrcode-svg')).default);
void drawing.fetch();

type QrCodeProps = ComponentProps<typeof Drawing> & { size: number };

export function QrCode(code: QrCodeProps) {
  const { part: Code } = useLateCode(drawing);
  return Code ? <Code {...code} /> : <View style={{ width: code.size, height: code.size }} />;
}

/** For a sheet whose picture is shared or printed: it doesn't open before its codes can be drawn. */
export async function withQrCode<Sheet>(sheet: Promise<Sheet>) {
  if (!(await drawing.fetch())) throw new Error('What draws QR codes was lost on its way.');
  return sheet;
}
