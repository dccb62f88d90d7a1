/*
 * Gives the address column's layout changes a linear transition of 160 ms.
 */
import { LinearTransition } from "react-native-reanimated";

export const COLUMN_TRANSITION = LinearTransition.duration(160);
