namespace Server;

/// <summary>
/// Marks <c>static void Name(Turn turn, TRequest request, TReply reply)</c> as what serves the requests of that class. A request that
/// has no reply leaves out the third parameter.
/// </summary>
/// <param name="stage">What the connection must have reached.</param>
[AttributeUsage(AttributeTargets.Method)]
internal sealed class HandlerAttribute(Stage stage = Stage.InGame) : Attribute
{
    public Stage Stage => stage;
}
