using Google.Protobuf;

namespace Client;

/// <summary>What nearly every class of the game needs. The project imports these members, so they stand without a prefix.</summary>
public static class Shortcuts
{
    /// <summary>The configuration tables, as the rules of <c>Tables</c> take them.</summary>
    public static ITables Data { get; } = new ServiceTables();

    /// <summary>Server time in seconds.</summary>
    public static long ServerNow => ServerTimeModule.Instance.GetServerTime();

    /// <summary>The current login's proxy. Never keep it in a field: a reload replaces it.</summary>
    public static T Proxy<T>() where T : GameProxy =>
        FindProxy<T>() ?? throw new InvalidOperationException($"{typeof(T).Name} is not registered.");

    /// <summary>For the few that also run without a login: the start, the samples and the previews.</summary>
    public static T? FindProxy<T>() where T : GameProxy => AppFacade.GetInstance().RetrieveProxy<T>();

    /// <summary>The current login's global mediator.</summary>
    public static T Global<T>() where T : GameMediator =>
        FindMediator<T>() ?? throw new InvalidOperationException($"{typeof(T).Name} is not registered.");

    /// <summary>The mediator of a window that may be closed, or a global one where there may be no login.</summary>
    public static T? FindMediator<T>() where T : GameMediator => AppFacade.GetInstance().RetrieveMediator<T>();

    public static void Notify(Note name) => AppFacade.GetInstance().SendNotification(name);

    public static void Notify<TBody>(Note<TBody> name, TBody body, string? type = null) =>
        AppFacade.GetInstance().SendNotification(name, body, type);

    public static void Send(IMessage request) => AppFacade.GetInstance().SendProtoBuf(request);

    public static string Text(int id) => LanguageUtils.getText(id);

    public static string Text(int id, params ReadOnlySpan<object?> arguments) => LanguageUtils.getTextFormat(id, arguments);

    private sealed class ServiceTables : ITables
    {
        public T? Find<T>(int id) where T : class => CoreUtils.dataService.QueryRecord<T>(id);

        public T? Find<T>(int id1, int id2) where T : class => CoreUtils.dataService.QueryRecord<T>(id1, id2);

        public IReadOnlyList<T> All<T>() where T : class => CoreUtils.dataService.QueryRecords<T>();
    }
}
