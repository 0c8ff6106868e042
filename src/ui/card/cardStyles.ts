import { Platform, type TextStyle, type ViewStyle } from 'react-native';

type Shadow = { opacity: number; blur: number; y: number; elevation: number };

function shadow({ opacity, blur, y, elevation }: Shadow): ViewStyle {
  if (Platform.OS === 'web') return { boxShadow: `0 ${y}px ${blur}px rgba(0,0,0,${opacity})` };
  return {
    shadowColor: '#000000',
    shadowOpacity: opacity,
    shadowRadius: blur,
    shadowOffset: { width: 0, height: y },
    elevation,
  };
}

export const cardShadow = shadow({ opacity: 0.22, blur: 14, y: 8, elevation: 6 });
/** Figures of equal width: amounts line up, and a changing number moves nothing beside it. */
export const tabularNums: TextStyle = { fontVariant: ['tabular-nums'] };
