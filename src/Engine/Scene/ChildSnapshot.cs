namespace Engine;

/// <summary>The children of an object as they were when a loop over them began. A <c>foreach</c> over it allocates nothing.</summary>
public readonly struct ChildSnapshot(SceneObject parent)
{
    public Enumerator GetEnumerator() => new(parent);

    public SceneObject[] ToArray() => parent.ChildSpan.ToArray();

    public struct Enumerator : IDisposable
    {
        private readonly PooledList<SceneObject> _loan;
        private readonly List<SceneObject> _children;
        private int _index = -1;

        internal Enumerator(SceneObject parent)
        {
            _loan = PooledList.Rent(out _children);
            _children.AddRange(parent.ChildSpan);
        }

        public readonly SceneObject Current => _children[_index];

        public bool MoveNext() => ++_index < _children.Count;

        public readonly void Dispose() => _loan.Dispose();
    }
}
