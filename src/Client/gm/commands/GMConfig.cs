/*
 * Reads the PmCommandDefine rows at the first request and files them by type, so that later
 * requests are a lookup. Within a group the commands keep the order in which they were added.
 */
namespace Client;

/// <summary>The commands of each group, in the order of their table.</summary>
public sealed class GMConfig : TSingleton<GMConfig>
{
    private Dictionary<int, List<GMCommand>>? m_commandList;

    /// <summary>
    /// Null for a type that has no commands.
    /// </summary>
    public List<GMCommand>? GetGMCommand(int type)
    {
        if (m_commandList == null)
            InitCommand();
        return m_commandList!.GetValueOrDefault(type);
    }

    /// <summary>
    /// Starts from an empty dictionary, so a repeated call does not double the commands but drops
    /// those added by hand.
    /// </summary>
    public void InitCommand()
    {
        m_commandList = [];
        foreach (var row in Data.All<PmCommandDefine>())
            AddCommand(row.type, row.name, row.command, row.des, row.param);
    }

    public void AddCommand(int type, string name, string command, string des, string param)
    {
        m_commandList ??= [];
        if (!m_commandList.TryGetValue(type, out var group))
            m_commandList[type] = group = [];
        group.Add(new GMCommand(name, command, des, param));
    }
}
