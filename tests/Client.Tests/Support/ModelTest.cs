/*
 * Sets up a player's model whose tables and network link the test controls. The constructor wraps
 * the data service, resets the scene, sets the player's id and country, and then hooks the link so
 * that each request lands in a list. Receive publishes a message directly, without the link, and
 * Sent returns the requests so far.
 */
using Google.Protobuf;

namespace Client.Tests;

/// <summary>A login's empty model without a server: the test plays the server, and may add rows to the tables.</summary>
public abstract class ModelTest : GroupTest
{
    /// <summary>
    /// Does not fit into 32 bits, so an id cut to an int or uint would no longer match.
    /// </summary>
    protected const long Rid = 5_000_000_001;

    private readonly List<IMessage> _sent = [];
    private readonly MoreTables _tables;

    protected ModelTest()
    {
        // The right side is evaluated first, so the wrapper gets the service that was in place
        // until now.
        CoreUtils.dataService = _tables = new MoreTables(CoreUtils.dataService);
        new ResetSceneCmd().Execute(default);
        (Player.Rid, Player.Country) = (Rid, 101);
        var link = Proxy<NetProxy>().netClient = ProtobufAp.CreateInstance("127.0.0.1", 1, null);
        (link.IsNetworkingViewerEnable, link.OnSendMessage) = (true, (_, request) => _sent.Add(request));
    }

    protected static PlayerProxy Player => Proxy<PlayerProxy>();

    protected static void Receive(IMessage message) => ProtobufAp.Publish(message);

    protected static string[] Names(IEnumerable<Notification> heard) => [.. heard.Select(notification => notification.Name)];

    /// <summary>
    /// A copy in the order of sending; ask again after further requests.
    /// </summary>
    protected T[] Sent<T>() => [.. _sent.OfType<T>()];

    /// <summary>Adds a row, or hides the shipped one with that key.</summary>
    protected T Row<T>(int key, T row) where T : class
    {
        _tables.Rows[(typeof(T), key)] = row;
        return row;
    }

    /// <summary>The same for a table with two keys.</summary>
    protected T Row<T>(int key1, int key2, T row) where T : class
    {
        _tables.TwoKeyRows[(typeof(T), key1, key2)] = row;
        return row;
    }

    protected void Wait(int seconds)
    {
        for (; seconds > 0; seconds--)
            Clock.Step(1);
    }

    /// <summary>
    /// Looks up added rows first and falls back to the shipped tables. Added rows show in
    /// QueryRecord, and those with one key also in QueryRecords; QueryTable gives the shipped table
    /// as it is.
    /// </summary>
    private sealed class MoreTables(IDataService shipped) : Module, IDataService
    {
        public OrderedDictionary<(Type Table, int Key), object> Rows { get; } = [];

        public Dictionary<(Type Table, int Key1, int Key2), object> TwoKeyRows { get; } = [];

        public T? QueryRecord<T>(int id) where T : class => Rows.GetValueOrDefault((typeof(T), id)) as T ?? shipped.QueryRecord<T>(id);

        public T? QueryRecord<T>(int id1, int id2) where T : class =>
            TwoKeyRows.GetValueOrDefault((typeof(T), id1, id2)) as T ?? shipped.QueryRecord<T>(id1, id2);

        /// <summary>
        /// Takes out the shipped rows whose keys were added, then appends the added ones in the
        /// order in which their keys first came.
        /// </summary>
        public List<T> QueryRecords<T>() where T : class =>
        [
            .. shipped.QueryRecords<T>()
                .Except(Rows.Keys.Where(row => row.Table == typeof(T)).Select(row => shipped.QueryRecord<T>(row.Key)!)),
            .. Rows.Values.OfType<T>(),
        ];

        public ITable<T>? QueryTable<T>() where T : class => shipped.QueryTable<T>();

        public DataMode GetDataMode() => shipped.GetDataMode();

        public void RemoveRecord(Type type) => shipped.RemoveRecord(type);

        public void SetSplitLanguage(int language) => shipped.SetSplitLanguage(language);
    }
}
