export { flushSync as commitNow } from "react-dom";
