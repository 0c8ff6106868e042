import { type ComponentType, isValidElement, type ReactElement, type ReactNode } from 'react';
import { View } from 'react-native';

type Part = ComponentType | ReactElement | null;

type VirtualListProps = {
  data?: readonly unknown[] | null;
  renderItem: (row: { item: unknown; index: number; extraData: unknown }) => ReactNode;
  extraData?: unknown;
  ListHeaderComponent?: Part;
  ListEmptyComponent?: Part;
  ListFooterComponent?: Part;
};

/** Takes the place of the real one, which draws no rows where nothing has a size. */
export const VirtualList = ({ data, renderItem, extraData, ...around }: VirtualListProps) => (
  <View>
    {draw(around.ListHeaderComponent)}
    {data?.length ? null : draw(around.ListEmptyComponent)}
    {data?.slice(0, 6).map((item, index) => (
      // biome-ignore lint/suspicious/noArrayIndexKey: its rows stay where they are.
      <View key={index}>{renderItem({ item, index, extraData })}</View>
    ))}
    {draw(around.ListFooterComponent)}
  </View>
);

function draw(Part: Part = null) {
  if (Part === null || isValidElement(Part)) return Part;
  const Drawn = Part as ComponentType;
  return <Drawn />;
}
