using System.Reflection;

namespace Client.Framework;

/// <summary>The framework's singleton: made on first use from any thread, through a private constructor, and never destroyed.</summary>
public abstract class TSingleton<T> where T : class
{
    private static readonly Lock s_syslock = new();
    private static volatile T? s_instance;

    public static T Instance => s_instance ?? Create();

    private static T Create()
    {
        lock (s_syslock)
        {
            if (s_instance != null)
                return s_instance;

            var constructor = typeof(T).GetConstructor(BindingFlags.Instance | BindingFlags.NonPublic, Type.EmptyTypes)
                ?? throw new InvalidOperationException("class must contain a private constructor");
            return s_instance = (T)constructor.Invoke(BindingFlags.DoNotWrapExceptions, null, null, null);
        }
    }
}
