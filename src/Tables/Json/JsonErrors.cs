namespace rapidjson;

/// <summary>The text is no JSON, or the file cannot be read.</summary>
public sealed class DocumentParseError(Exception cause) : Exception(null, cause);

/// <summary>A value was used after its document had been disposed.</summary>
public sealed class AlreadyDisposedDocumentError : Exception;

/// <summary>The message is a text that is no JSON Pointer.</summary>
public sealed class InvalidPointerError(string text) : Exception(text);
