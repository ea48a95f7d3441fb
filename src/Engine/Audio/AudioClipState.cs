/*
 * A new clip starts as Loading, the default value.
 */
namespace Quendrix.Engine;

public enum AudioClipState { Loading, Loaded, Failed }
