import { Button } from "#/src/design-system/button";
import { Text } from "#/src/design-system/text";

interface CtaButtonProps {
  label: string;
  onPress: () => void;
}

export const PromoCtaButton = ({ label, onPress }: CtaButtonProps & { tone: "secondary" }) => (
  <Button variant="secondary" onPress={onPress} className="min-h-12 w-full">
    <Text variant="ppmoriBody1High" className="text-center text-onsecondary-strongest">
      {label}
    </Text>
  </Button>
);

export const EmptyStateCtaButton = ({
  label,
  onPress,
  variant,
}: CtaButtonProps & { variant: "primary" | "secondary" }) =>
  variant === "primary" ? (
    <Button variant="secondary" size="lg" onPress={onPress} className="w-full">
      <Text variant="ppmoriBody1High" className="text-center text-onsecondary-strongest">
        {label}
      </Text>
    </Button>
  ) : (
    <Button variant="neutral" onPress={onPress} className="min-h-12 w-full">
      <Text variant="ppmoriBody1Normal" className="text-center">
        {label}
      </Text>
    </Button>
  );
