namespace Quendrix.Engine;

enum PreferenceType { Int, Float, Text }
