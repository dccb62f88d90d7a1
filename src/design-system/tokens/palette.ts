/** Every colour of the brand; a trailing pair of digits is its opacity. */
export const palette = {
  base: {
    black: "#000000",
    white: "#FFFFFF",
  },
  neutrals: {
    50: "#F3F2F2",
    100: "#E8E6E5",
    150: "#DCDAD8",
    200: "#D0CECB",
    300: "#B9B5B2",
    400: "#A19D98",
    500: "#8A847E",
    600: "#6E6A65",
    700: "#534F4C",
    800: "#373532",
    900: "#1C1A19",
    950: "#0E0D0D",
  },
  primary: {
    100: "#EDF2FF",
    200: "#D1DFFF",
    300: "#A8C0FF",
    400: "#7EA1FF",
    500: "#4C7EFF",
    600: "#1F5CFF",
    700: "#1244A4",
    800: "#0A2D66",
  },
  secondary: {
    50: "#FFF4EC",
    100: "#FFEBD4",
    200: "#FFD3A1",
    300: "#FFAF53",
    400: "#FF8B2B",
    500: "#F36D00",
    600: "#A44A00",
    700: "#6A380D",
    800: "#32281D",
  },
  indicator: {
    green: {
      100: "#EAF6ED",
      200: "#D4EDDA",
      300: "#88C895",
      350: "#13C427",
      400: "#54B167",
      450: "#04A817",
      500: "#009C3C",
      600: "#195224",
      700: "#074114",
    },
    red: {
      100: "#FCE9E9",
      200: "#F6C9C9",
      300: "#EE7777",
      400: "#E24B4B",
      500: "#CA3131",
      600: "#9A1B1B",
    },
    orange: {
      100: "#FDEEE7",
      200: "#FAD8C8",
      300: "#F39E73",
      400: "#EE7436",
      500: "#D95F21",
      600: "#592104",
    },
    yellow: {
      100: "#FFF9E6",
      200: "#FFEFB3",
      300: "#FFE066",
      400: "#FFD43B",
      500: "#F5C000",
      600: "#B08900",
    },
    purple: {
      100: "#FBF9FF",
      200: "#E9E1FF",
      300: "#D6BBFB",
      400: "#AB98FF",
      500: "#9A7CFA",
      600: "#8D68F4",
    },
    pink: {
      100: "#FFF5FA",
      200: "#FDE1EC",
      300: "#FBCFE8",
      400: "#F59ACB",
      500: "#E65BAA",
    },
  },
  elements: {
    beige: {
      100: "#FFFDFB",
      200: "#FAF5F2",
      300: "#F4EEE9",
      400: "#EEE7E1",
      600: "#F1E2D4",
    },
    brown: {
      100: "#70675E",
      200: "#37302E",
      300: "#312623",
      400: "#292017",
      500: "#191412",
      600: "#110D09",
    },
    blue: {
      100: "#7DD3FC",
      200: "#0891B2",
    },
    green: {
      100: "#5EEAD4",
      200: "#0D9488",
    },
    peach: {
      100: "#FFF0E0",
    },
    pink: {
      100: "#FBCFE8",
      200: "#DB2777",
    },
    purple: {
      100: "#D8B4FE",
      200: "#9333EA",
    },
  },
  marketing: {
    blue: {
      900: "#242549",
    },
    gray: {
      200: "#F6F6F6",
      300: "#E3E3E3",
      400: "#D5D5D5",
      500: "#B3B3B3",
    },
    purple: {
      200: "#F0E6F8",
      300: "#E9CEFF",
      500: "#D1A7F2",
    },
    yellow: {
      200: "#FDF4DE",
      400: "#FFDD8F",
    },
  },
  gradient: {
    angry: {
      from: {
        light: "#FF5A5F",
        dark: "#FF6B70",
      },
      to: {
        light: "#D90429",
        dark: "#E3163A",
      },
    },
    excited: {
      from: {
        light: "#FF2FBF",
        dark: "#FF47C8",
      },
      to: {
        light: "#7B2FF7",
        dark: "#8C42FF",
      },
    },
    happy: {
      from: {
        light: "#FF7FB5",
        dark: "#FF8DBE",
      },
      to: {
        light: "#FF4F9A",
        dark: "#FF5AA6",
      },
    },
    sad: {
      from: {
        light: "#00B7D4",
        dark: "#2FD0E6",
      },
      to: {
        light: "#0084B5",
        dark: "#0FA3CF",
      },
    },
    surprised: {
      from: {
        light: "#FFB703",
        dark: "#FFC32B",
      },
      to: {
        light: "#FB8500",
        dark: "#FF9A1F",
      },
    },
  },
  transparent: {
    beige: "#EBE6E080",
    black: {
      0: "#00000000",
      100: "#00000066",
      200: "#00000099",
      300: "#000000CC",
    },
    "cold blue": "#23242ECC",
    grey: {
      0: "#3F3B3600",
      100: "#3F3B3666",
      150: "#504D4A80",
      200: "#3F3B3699",
      300: "#3F3B36B2",
      full: "#3F3B36",
    },
    white: {
      0: "#FFFFFF00",
      100: "#FFFFFF80",
      200: "#FFFFFFB2",
      300: "#FFFFFFE5",
    },
  },
} as const;
