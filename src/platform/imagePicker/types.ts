export type PickedImage = {
  /** Shows the picture on this device, and nowhere else. */
  uri: string;
  mimeType?: string;
  /** In bytes, as it would be sent. */
  size: number;
  content: Blob;
};

export type ImagePicker = {
  /** Lets the user choose one picture of the device. Answers null when nothing was chosen. */
  pick: () => Promise<PickedImage | null>;
  /** A form whose part "file" is the picture. */
  toForm: (file: Pick<PickedImage, 'uri' | 'content'> & { name: string; type: string }) => FormData;
};
