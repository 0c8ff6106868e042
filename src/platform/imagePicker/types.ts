export type PickedImage = {
  /** Shows the picture on this device, and nowhere else. */
  uri: string;
  mimeType?: string;
  /** In bytes, as it would be sent. */
  size: number;
  content: Blob;
};

export type ImagePicker = {
  /**
   * Lets the user choose one picture of the device. Answers null when nothing was chosen. Photos become
   * smaller, and may lose what is transparent; an original stays as it is.
   */
  pick: (options?: { original?: boolean }) => Promise<PickedImage | null>;
  /** A form whose part "file" is the picture. */
  toForm: (file: Pick<PickedImage, 'uri' | 'content'> & { name: string; type: string }) => FormData;
};
