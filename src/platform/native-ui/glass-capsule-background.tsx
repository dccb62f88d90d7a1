interface GlassCapsuleBackgroundProps {
  cornerRadius?: number;
  width?: number;
  height?: number;
}

/** The glass behind a capsule: this platform has none, and the capsule's own fill shows. */
export function GlassCapsuleBackground(_props: GlassCapsuleBackgroundProps) {
  return null;
}
