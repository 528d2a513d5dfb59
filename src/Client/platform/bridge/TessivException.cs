namespace Client;

/// <summary>The error that comes with every answer of the SDK. Without a handle it means success.</summary>
public sealed class TessivException(ISdkObject? handle = null) : TessivObject(handle)
{
    public bool isNone() => isNull() || mObject.Call<bool>("isNone");

    public bool isOccurred() => mObject.Call<bool>("isOccurred");

    public string getCode() => CallText("getCode");

    public string getSituation() => CallText("getSituation");

    public string getSuggestion() => CallText("getSuggestion");

    /// <summary>Never null: where nothing lies beneath, the wrapper has no handle and an empty code.</summary>
    public TessivException getUnderlyingException() => new(CallObject("getUnderlyingException"));

    public override string ToString() =>
        isNull() ? "TessivException: null" : $"TessivException:code {getCode()} Sit:{getSituation()} Sug:{getSuggestion()}";
}
