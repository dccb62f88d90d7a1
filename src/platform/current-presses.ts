/** Only a browser's controls learn late what they are to do. */
export {};
