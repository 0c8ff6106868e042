export type PictureProps = {
  label: string;
  url: string | null;
  /** What goes on, while the library is open or the picture is on its way. */
  busy: string | null;
  /** Also for whoever may only look. */
  disabled: boolean;
  onChoose: () => void;
  onRemove: () => void;
};
