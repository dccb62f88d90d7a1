import { useState } from "react";

interface PaperCopyFormValues {
  mailTo: string;
  homeAddress: string;
  apt: string;
  notes: string;
}

export type PaperCopyField = keyof PaperCopyFormValues;

const EMPTY: PaperCopyFormValues = { mailTo: "", homeAddress: "", apt: "", notes: "" };

/** Fills in the user's details once they are loaded, unless the user has begun to type before. */
export function usePaperCopyForm(record: Partial<PaperCopyFormValues> | undefined) {
  const [values, setValues] = useState({ ...EMPTY, ...record });
  const [errors, setErrors] = useState<Partial<PaperCopyFormValues>>({});
  const [isSettled, setSettled] = useState(record !== undefined);
  if (!isSettled && record) {
    setSettled(true);
    setValues({ ...EMPTY, ...record });
  }
  return {
    values,
    errors,
    setErrors,
    change(name: PaperCopyField, text: string): void {
      setSettled(true);
      setValues((current) => ({ ...current, [name]: text }));
      setErrors((current) => ({ ...current, [name]: undefined }));
    },
  };
}

export type PaperCopyForm = ReturnType<typeof usePaperCopyForm>;
