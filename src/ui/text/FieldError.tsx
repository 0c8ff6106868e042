import { Text } from './Text';

type FieldErrorProps = {
  /** By which the field itself refers to it. */
  id?: string;
  text: string | undefined;
};

/** Stands under a field. */
export const FieldError = ({ id, text }: FieldErrorProps) =>
  text ? (
    <Text id={id} variant="caption" tone="danger" aria-live="polite" style={{ marginLeft: 2 }}>
      {text}
    </Text>
  ) : null;
