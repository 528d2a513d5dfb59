namespace Client;

/// <summary>The handle of an object on the SDK's side. The game knows its members only by name: see <see cref="SdkBridge"/>.</summary>
public interface ISdkObject;

/// <summary>An enum constant of the SDK.</summary>
public sealed record SdkConstant(string Name, int Ordinal) : ISdkObject
{
    public static SdkConstant Of<T>(T value) where T : struct, Enum => new(value.ToString(), Array.IndexOf(Enum.GetValues<T>(), value));
}

/// <summary>A boxed number of the SDK.</summary>
public sealed record SdkNumber(long LongValue) : ISdkObject
{
    public int IntValue => (int)LongValue;
}

/// <summary>A list of the SDK.</summary>
public sealed class SdkList : List<object?>, ISdkObject
{
    public int Size => Count;

    public object? Get(int index) => this[index];
}

/// <summary>A map of texts of the SDK.</summary>
public sealed class SdkMap : Dictionary<string, string>, ISdkObject
{
    public void Put(string key, string value) => this[key] = value;
}
