/*
 * Shows one DNS record under its instructions, with type, name and value each in a box of its own.
 */
import { StyleSheet, View } from 'react-native';
import { CodeBox, Text } from '@/ui';
import { font, space } from '@/ui/tokens';
import type { CustomDomain } from '../customDomainQueries';

type DnsStepProps = {
  title: string;
  text: string;
  /**
   * Ownership and CNAME records have the same shape, so this type fits both. NonNullable makes the
   * caller test for a missing record first.
   */
  record: NonNullable<CustomDomain['cnameRecord']>;
};

/** A record to be copied into the settings of the domain. */
export const DnsStep = ({ title, text, record }: DnsStepProps) => (
  <View style={styles.step}>
    <Text style={styles.title}>{title}</Text>
    <Text variant="caption" tone="muted">
      {text}
    </Text>
    <Value label="Tipo" text={record.type} />
    <Value label="Nombre" text={record.name} />
    <Value label="Valor" text={record.value} />
  </View>
);

/**
 * Can be declared below DnsStep because it is read when that renders, after the module has loaded.
 */
const Value = ({ label, text }: { label: string; text: string }) => (
  <View style={styles.value}>
    <Text variant="caption" tone="muted">
      {label}
    </Text>
    <CodeBox text={text} />
  </View>
);

const styles = StyleSheet.create({
  step: { gap: space.sm },
  title: { fontWeight: font.weight.bold },
  value: { gap: space.xs },
});
