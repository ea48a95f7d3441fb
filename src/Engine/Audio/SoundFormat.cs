/*
 * Lets SoundHeader's findings choose the decoder that SoundDecoder.Open builds.
 */
namespace Quendrix.Engine;

enum SoundFormat { Vorbis, Mpeg }
