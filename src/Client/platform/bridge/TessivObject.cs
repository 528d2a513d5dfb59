namespace Client;

/// <summary>The base of the SDK's wrappers: one handle, which may be absent. Getters then give empty texts, zeros and false.</summary>
public class TessivObject(ISdkObject? handle = null)
{
    protected ISdkObject? mObject = handle;

    public static ISdkObject EnumToObject(string name, string className) => SdkBridge.Constant(className, name);

    public static int ObjectToEnum(ISdkObject? constant) => constant.Call<int>("ordinal");

    public static ISdkObject? ListToList(IEnumerable<string>? texts) => ToSdkList(texts);

    public static ISdkObject? ListToList<T>(IEnumerable<T>? wrappers) where T : TessivObject =>
        ToSdkList(wrappers?.Select(wrapper => wrapper.mObject));

    public static ISdkObject? DicToMap(IReadOnlyDictionary<string, string>? pairs)
    {
        if (pairs == null)
            return null;

        var map = SdkBridge.New("java.util.HashMap");
        foreach (var (key, value) in pairs)
            map.Call("put", key, value);
        return map;
    }

    public bool isNull() => mObject == null;

    public ISdkObject? GetObject() => mObject;

    /// <summary>The handles in a list of the SDK, in order; absent ones are left out.</summary>
    protected static IEnumerable<ISdkObject> Elements(ISdkObject? list) =>
        Enumerable.Range(0, list.Call<int>("size")).Select(index => list.Call<ISdkObject>("get", index)).OfType<ISdkObject>();

    protected string CallText(string method) => mObject.Call<string>(method) ?? "";

    protected ISdkObject? CallObject(string method, params object?[] arguments) => mObject.Call<ISdkObject>(method, arguments);

    private static ISdkObject? ToSdkList(IEnumerable<object?>? elements)
    {
        if (elements == null)
            return null;

        var list = SdkBridge.New("java.util.ArrayList");
        foreach (var element in elements)
            list.Call("add", [element]);
        return list;
    }
}
