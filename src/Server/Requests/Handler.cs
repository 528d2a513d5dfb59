/*
 * Finds the methods marked with HandlerAttribute and makes each callable through one common
 * signature. The dispatcher looks a handler up in ById by message id, checks its Stage, parses the
 * body with Request, creates the reply with NewReply and passes both to Run. The table is built
 * once, on first use, and each method's delegate on its first run.
 */
using System.Reflection;
using Google.Protobuf;
using Protocol;

namespace Server;

/// <summary>The method that serves one class of requests. A request without one is not accepted.</summary>
internal sealed class Handler
{
    /// <summary>
    /// A failure in FindAll is kept by the Lazy and thrown again at each later access, so one
    /// wrongly declared handler stops all lookups.
    /// </summary>
    private static readonly Lazy<Dictionary<int, Handler>> s_byId = new(FindAll);

    /// <summary>A delegate is quicker than a call by reflection. It is made for the first request, since most of them never come.</summary>
    private readonly Lazy<Action<Turn, IMessage, IMessage?>> _serve;
    private readonly MessageData? _reply;

    private Handler(MethodInfo method, Stage stage)
    {
        // Skips the Turn, which leaves the request first and the reply, if any, second. ToArray
        // makes the lookup happen here, so a type without an id fails while the table is built.
        var messages = method.GetParameters().Skip(1).Select(parameter => MessageCatalog.Find(parameter.ParameterType)
            ?? throw new InvalidOperationException($"{method.Name}: {parameter.ParameterType.Name} has no message id.")).ToArray();
        _serve = new(() => DelegateOf(method));
        _reply = messages.ElementAtOrDefault(1);
        Request = messages[0];
        Stage = stage;
    }

    public static IReadOnlyDictionary<int, Handler> ById => s_byId.Value;

    public MessageData Request { get; }

    public Stage Stage { get; }

    public IMessage? NewReply() => _reply?.Creator();

    public void Run(Turn turn, IMessage request, IMessage? reply) => _serve.Value(turn, request, reply);

    private static Dictionary<int, Handler> FindAll()
    {
        var handlers =
            from method in MarkedMethods.With<HandlerAttribute>()
            select new Handler(method, method.GetCustomAttribute<HandlerAttribute>()!.Stage);
        // Throws if two methods take the same request, so a message id has one handler at most.
        return handlers.ToDictionary(handler => handler.Request.Id);
    }

    private static Action<Turn, IMessage, IMessage?> DelegateOf(MethodInfo method)
    {
        var messages = method.GetParameters().Skip(1).Select(parameter => parameter.ParameterType).ToArray();
        var maker = messages.Length == 1 ? nameof(WithoutReply) : nameof(WithReply);
        // Closes the generic maker over the method's own message types and calls it once.
        // Reflection ends there: later runs go through the typed delegate that the maker has
        // bound.
        return typeof(Handler).GetMethod(maker, BindingFlags.NonPublic | BindingFlags.Static)!.MakeGenericMethod(messages)
            .CreateDelegate<Func<MethodInfo, Action<Turn, IMessage, IMessage?>>>()(method);
    }

    private static Action<Turn, IMessage, IMessage?> WithoutReply<TRequest>(MethodInfo method)
    {
        var serve = method.CreateDelegate<Action<Turn, TRequest>>();
        return (turn, request, _) => serve(turn, (TRequest)request);
    }

    private static Action<Turn, IMessage, IMessage?> WithReply<TRequest, TReply>(MethodInfo method)
    {
        var serve = method.CreateDelegate<Action<Turn, TRequest, TReply>>();
        // The casts hold as long as request and reply come from this same handler's Request and
        // NewReply.
        return (turn, request, reply) => serve(turn, (TRequest)request, (TReply)reply!);
    }
}
