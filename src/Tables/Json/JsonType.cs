namespace rapidjson;

/// <summary>The kinds of JSON values.</summary>
public enum JsonType
{
    Null,
    False,
    True,
    Object,
    Array,
    String,
    Number,
}
