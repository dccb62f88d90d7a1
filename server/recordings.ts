/** Voice messages are computed: they have the melody and rhythm of a voice, but no words. These are their lengths. */
const SECONDS: Record<string, number> = { "recording-1": 9, "recording-2": 12, "recording-3": 7 };
const RECORDINGS = Object.keys(SECONDS);
const LONGEST_SECONDS = 120;

/** The recording of a message left on the line is named by its voice and its length. */
export const nameRecording = (voice: number, seconds: number): string =>
  `voice-${voice % 4}-${Math.min(Math.max(seconds, 1), LONGEST_SECONDS)}`;

function describe(name: string): { pitch: number; seconds: number } | undefined {
  const known = Object.hasOwn(SECONDS, name) ? SECONDS[name] : undefined;
  if (known) return { pitch: 110 + 45 * RECORDINGS.indexOf(name), seconds: known };
  const [, voice, length] = /^voice-([0-3])-(\d{1,3})$/.exec(name) ?? [];
  const seconds = Number(length);
  return seconds >= 1 && seconds <= LONGEST_SECONDS ? { pitch: 95 + 35 * Number(voice), seconds } : undefined;
}

export const isRecording = (name: string): boolean => describe(name) !== undefined;

const RATE = 11_025;
/** The melody repeats after 35 syllables, so each voice is drawn for that long and played over and over. */
const LOOP_SECONDS = 7;
const HEADER_LENGTH = 44;

/** The vowels' first two resonances, in hertz. */
const VOWELS = [
  [730, 1090],
  [530, 1840],
  [390, 1990],
  [570, 840],
  [440, 1020],
] as const;

function waveHeader(samples: number): Buffer {
  const header = Buffer.alloc(HEADER_LENGTH);
  header.write("RIFF", 0);
  header.writeUInt32LE(36 + samples, 4);
  header.write("WAVEfmt ", 8);
  header.writeUInt32LE(16, 16);
  header.writeUInt16LE(1, 20);
  header.writeUInt16LE(1, 22);
  header.writeUInt32LE(RATE, 24);
  header.writeUInt32LE(RATE, 28);
  header.writeUInt16LE(1, 32);
  header.writeUInt16LE(8, 34);
  header.write("data", 36);
  header.writeUInt32LE(samples, 40);
  return header;
}

/** One syllable takes a fifth of a second; every seventh is a breath. */
function sampleAt(time: number, pitch: number): number {
  const syllable = Math.floor(time * 5);
  const vowel = VOWELS[(syllable * 7 + pitch) % VOWELS.length] ?? VOWELS[0];
  if (syllable % 7 === 6) return 0;
  const loudness = Math.sin(Math.PI * ((time * 5) % 1)) ** 0.6;
  const tone = pitch + 14 * Math.sin(syllable * 1.7);
  let sum = 0;
  for (let harmonic = 1; harmonic <= 14; harmonic++) {
    const frequency = tone * harmonic;
    const gain = vowel.reduce(
      (total, resonance) => total + 1 / (1 + ((frequency - resonance) / 130) ** 2),
      0.04,
    );
    sum += gain * Math.sin(2 * Math.PI * frequency * time);
  }
  return loudness * Math.tanh(sum * 0.6);
}

const melodies = new Map<number, Buffer>();

function melodyOf(pitch: number): Buffer {
  const known = melodies.get(pitch);
  if (known) return known;
  const samples = Buffer.alloc(LOOP_SECONDS * RATE);
  for (let index = 0; index < samples.length; index++)
    samples[index] = 128 + 100 * sampleAt(index / RATE, pitch);
  melodies.set(pitch, samples);
  return samples;
}

export interface Recording {
  length: number;
  /** Some of the bytes, beginning at this position. */
  read(from: number): Buffer;
}

/** An 8-bit wave file, or nothing for an unknown name. */
export function findRecording(name: string): Recording | undefined {
  const described = describe(name);
  if (!described) return undefined;
  const samples = described.seconds * RATE;
  const header = waveHeader(samples);
  const melody = melodyOf(described.pitch);
  return {
    length: HEADER_LENGTH + samples,
    read: (from) =>
      from < HEADER_LENGTH ? header.subarray(from) : melody.subarray((from - HEADER_LENGTH) % melody.length),
  };
}
