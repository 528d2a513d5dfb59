namespace Client;

// What is known of a workbook: nested records, and how types are written.
public partial class DataServiceExcel
{
    private const string ListPrefix = "List<";

    public static bool IsArrayType(string type) => type.StartsWith(ListPrefix, StringComparison.Ordinal);

    /// <summary>The type of a list's entries; any other type as it is.</summary>
    public static string GetBaseType(string type) => IsArrayType(type) ? type[ListPrefix.Length..^1] : type;

    /// <summary>The name of a type as a sheet writes it ("int32", "[]int32") in the spelling of the record classes.</summary>
    internal static string ConvertTypeName(string type) => type switch
    {
        "int32" => "int",
        "int64" => "long",
        ['[', _, .. var entry] => $"{ListPrefix}{ConvertTypeName(entry)}>",
        _ => type,
    };

    /// <summary>One workbook. Its rows are known only in the run that rebuilds it.</summary>
    public sealed class TableInfo
    {
        public string fileName = "";
        public string name = "";
        public string package = "";
        public bool isVertical;
        public long modifyTime;
        public long fileSize;
        public string md5 = "";
        public readonly OrderedDictionary<string, ObjectType> objectType = [];
        public readonly List<TableFieldInfo> field = [];
        public readonly List<string[]> records = [];
        public bool isHasChange;

        public void AddMember(string typeName, FieldInfo member)
        {
            objectType.TryAdd(typeName, new ObjectType(typeName));
            objectType[typeName].field.Add(member);
        }
    }

    /// <summary>A column that reaches the table file.</summary>
    public sealed record TableFieldInfo(string name, string type, string split, string comment)
    {
        public string basetype => GetBaseType(type);

        public bool list => IsArrayType(type);

        /// <summary>The enumeration or structure that the cells hold, if they hold one.</summary>
        public ObjectType? ot { get; set; }
    }

    /// <summary>An enumeration or a structure that a workbook defines.</summary>
    public sealed record ObjectType(string name)
    {
        public List<FieldInfo> field { get; } = [];

        /// <summary>The members that have an alias, the longest alias first, so that none is replaced inside another.</summary>
        public List<FieldInfo> fieldSort { get; set; } = [];

        public bool IsEnum => this.field.Exists(member => member.value.Length > 0);
    }

    /// <summary>A member of an enumeration or a structure.</summary>
    public sealed record FieldInfo(string name, string type, string value, string alias, string initValue, string comment, string meta);

    internal sealed class CompareFieldInfoByLenght : Comparer<FieldInfo>
    {
        public override int Compare(FieldInfo? x, FieldInfo? y) => y!.alias.Length.CompareTo(x!.alias.Length);
    }
}
