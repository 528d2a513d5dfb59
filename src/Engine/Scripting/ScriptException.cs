namespace Engine;

/// <summary>A script could not go on: what it waited for did not come, or it is badly written.</summary>
public sealed class ScriptException(string message) : Exception(message);
