declare module 'react-native-qrcode-svg/src/genMatrix' {
  /** Rows of modules; a true one is black. */
  export default function genMatrix(data: string, level: 'L' | 'M' | 'Q' | 'H'): boolean[][];
}
