using System.Reflection;
using Google.Protobuf;
using Protocol;

namespace Server;

/// <summary>The method that serves one class of requests. A request without one is not accepted.</summary>
internal sealed class Handler
{
    private static readonly Lazy<Dictionary<int, Handler>> s_byId = new(FindAll);

    private readonly MethodInvoker _method;
    private readonly MessageData? _reply;

    private Handler(MethodInfo method, Stage stage)
    {
        var messages = method.GetParameters().Skip(1).Select(parameter => MessageCatalog.Find(parameter.ParameterType)
            ?? throw new InvalidOperationException($"{method.Name}: {parameter.ParameterType.Name} has no message id.")).ToArray();
        _method = MethodInvoker.Create(method);
        _reply = messages.ElementAtOrDefault(1);
        Request = messages[0];
        Stage = stage;
    }

    public static IReadOnlyDictionary<int, Handler> ById => s_byId.Value;

    public MessageData Request { get; }

    public Stage Stage { get; }

    public IMessage? NewReply() => _reply?.Creator();

    public void Run(Turn turn, IMessage request, IMessage? reply)
    {
        if (reply == null)
            _method.Invoke(null, turn, request);
        else
            _method.Invoke(null, turn, request, reply);
    }

    private static Dictionary<int, Handler> FindAll()
    {
        var handlers =
            from type in typeof(Handler).Assembly.GetTypes()
            from method in type.GetMethods(BindingFlags.Public | BindingFlags.Static)
            let mark = method.GetCustomAttribute<HandlerAttribute>()
            where mark != null
            select new Handler(method, mark.Stage);
        return handlers.ToDictionary(handler => handler.Request.Id);
    }
}
