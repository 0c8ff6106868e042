import Svg, { Rect } from 'react-native-svg';
import type { Icon } from '@/ui/icon';
import type { QrSheetLayout } from '../../qrSheetLayout';

/** The page with a code on it, both in their colours. */
export const styleSwatch =
  ({
    background,
    qrDark,
    qrLight,
  }: Pick<QrSheetLayout, 'background' | 'qrDark' | 'qrLight'>): Icon =>
  ({ size }) => (
    <Svg width={size} height={size} viewBox="0 0 20 20">
      <Rect x={0.5} y={0.5} width={19} height={19} rx={5} fill={background} stroke="#8B909A" />
      <Rect x={4} y={4} width={12} height={12} rx={2} fill={qrLight} />
      <Rect x={6} y={6} width={8} height={8} rx={1} fill={qrDark} />
    </Svg>
  );
