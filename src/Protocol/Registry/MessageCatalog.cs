using Google.Protobuf.Reflection;
using Msgtype;

namespace Protocol;

/// <summary>Every message class that has an id, whichever way it travels. Filled at its first use; any thread may read it.</summary>
public static class MessageCatalog
{
    private static readonly Dictionary<int, MessageData> s_byId = [];
    private static readonly Dictionary<Type, MessageData> s_byType = [];

    static MessageCatalog()
    {
        var all = new List<MessageData>();
        var assembly = typeof(MessageCatalog).Assembly;

        // Only the descriptor of the ids is read: those of the messages take many times as long to build. It has the names as
        // they are declared (kMsgX for the class MsgX), which the members of the C# enum have not.
        foreach (var value in MsgTypeReflection.Descriptor.FindTypeByName<EnumDescriptor>(nameof(MsgType)).Values)
        {
            var name = value.Name[1..];
            if (assembly.GetType($"{nameof(Protomsg)}.{name}") is not { } type)
                continue;

            var data = new MessageData(value.Number, name, type);
            all.Add(data);
            s_byId.Add(data.Id, data);
            s_byType.Add(type, data);
        }

        All = all;
    }

    /// <summary>In the order of their ids.</summary>
    public static IReadOnlyList<MessageData> All { get; }

    public static MessageData? Find(int id) => s_byId.GetValueOrDefault(id);

    public static MessageData? Find(Type type) => s_byType.GetValueOrDefault(type);

    /// <summary>Whether <see cref="MsgType"/> has the value, with or without a class.</summary>
    internal static bool IsDeclared(int id) => Enum.IsDefined((MsgType)id);
}
