import { type BarcodeType, CameraView } from 'expo-camera';
import { StyleSheet } from 'react-native';
import type { CodeCameraProps } from './types';

const SYMBOLOGIES: BarcodeType[] = [
  'ean13',
  'ean8',
  'upc_a',
  'upc_e',
  'code39',
  'code93',
  'code128',
  'codabar',
  'itf14',
  'qr',
  'pdf417',
  'datamatrix',
  'aztec',
];

export function CodeCamera({ isTorchOn, onCode, onFailure }: CodeCameraProps) {
  return (
    <CameraView
      style={StyleSheet.absoluteFill}
      enableTorch={isTorchOn}
      barcodeScannerSettings={{ barcodeTypes: SYMBOLOGIES }}
      onBarcodeScanned={onCode && (({ data }) => onCode(data))}
      onMountError={onFailure}
    />
  );
}
