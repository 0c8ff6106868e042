import { router } from 'expo-router';
import { Fragment } from 'react';
import { StyleSheet, View } from 'react-native';
import { useCan } from '@/core/permissions/grants';
import { PERMISSIONS } from '@/core/permissions/permissionKeys';
import { IconRow, RowSeparator, Text } from '@/ui';
import { space } from '@/ui/tokens';
import { reportLinkGroups } from './reportLinkGroups';

export function ReportsMenu() {
  const canDaily = useCan(PERMISSIONS.REPORTS_DAILY);
  const canDetailed = useCan(PERMISSIONS.REPORTS_FINANCIAL_DETAILED);
  return reportLinkGroups({ canDaily, canDetailed }).map(({ title, links }) => (
    <View key={title} style={styles.group}>
      <Text role="heading" variant="label" tone="faint">
        {title}
      </Text>
      {links.map(({ label, hint, to, icon, tone }, index) => (
        <Fragment key={label}>
          {index > 0 ? <RowSeparator /> : null}
          <IconRow
            icon={icon}
            tone={tone}
            title={label}
            subtitle={hint}
            accessibilityHint="Abre el reporte"
            onPress={() => router.navigate(to)}
          />
        </Fragment>
      ))}
    </View>
  ));
}

const styles = StyleSheet.create({ group: { gap: space.xs } });
