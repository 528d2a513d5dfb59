using static Client.DataServiceExcel;

namespace Client;

/// <summary>Turns what designers write (names of values, short structures) into what the table reader takes (numbers, JSON).</summary>
internal static class WorkbookAliases
{
    /// <summary>Gives each column the type that it names, from whichever workbook. False if two workbooks define the same type.</summary>
    public static bool Resolve(IEnumerable<TableInfo> tables)
    {
        var types = new Dictionary<string, ObjectType>();
        foreach (var type in tables.SelectMany(table => table.objectType.Values))
        {
            if (!types.TryAdd(type.name, type))
            {
                Log.Error("find same object type: " + type.name);
                return false;
            }

            type.fieldSort = [.. type.field.Where(member => member.alias.Length > 0).Order(new CompareFieldInfoByLenght())];
        }

        foreach (var column in tables.SelectMany(table => table.field))
            column.ot = types.GetValueOrDefault(column.basetype);
        return true;
    }

    public static void Replace(TableInfo table)
    {
        foreach (var (index, column) in table.field.Index())
        {
            if (column.ot is not { } type)
                continue;
            foreach (var record in table.records.Where(record => record[index].Length > 0))
                record[index] = Expand(record[index], column, type);
        }
    }

    private static string Expand(string cell, TableFieldInfo column, ObjectType type)
    {
        if (type.IsEnum && !column.list)
            return type.fieldSort.Find(member => member.alias == cell)?.value ?? cell;

        // The members of a structure have no values: their aliases stand for their names.
        foreach (var member in type.fieldSort)
            cell = cell.Replace(member.alias, type.IsEnum ? member.value : member.name);
        if (type.IsEnum)
            return cell;
        return column.list ? string.Join(Cell.EntrySeparator, cell.Split(Cell.EntrySeparator).Select(ToJson)) : ToJson(cell);
    }

    // "a:1 b:2" becomes {"a":1,"b":2}.
    private static string ToJson(string structure)
    {
        var members = structure.Split(' ', StringSplitOptions.RemoveEmptyEntries).Select(pair => '"' + pair.Replace(":", "\":"));
        return $"{{{string.Join(',', members)}}}";
    }
}
