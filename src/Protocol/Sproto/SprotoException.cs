namespace Protocol;

/// <summary>A record could not be encoded, decoded, packed or unpacked.</summary>
public sealed class SprotoException(string message) : Exception(message);
