using Tables;

namespace Content;

/// <summary>Reminders whose translation has no place for the name that the original tells, which is written "%s".</summary>
internal sealed class ReminderCheck : ICheck
{
    private const string Name = "%s";

    public string Kind => "name";

    public IEnumerable<Mention> FindMissing(Sources sources)
    {
        var reminders = sources.Tables["PushMessageData"];
        var english = reminders.IndexOf(nameof(PushMessageDataDefine.enMessage));
        return
            from row in reminders.Rows
            from column in reminders.Columns.Index()
            where column.Item.Name.EndsWith("Message", StringComparison.Ordinal) && row.Cells[column.Index].Length > 0
            where row.Cells[column.Index].Split(Name).Length != row.Cells[english].Split(Name).Length
            select new Mention($"{Name} in {column.Item.Name} {row.Cells[0]}", row.Place);
    }
}
