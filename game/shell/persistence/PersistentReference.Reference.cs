using System.Diagnostics.CodeAnalysis;

namespace WrackleGame;

public abstract partial class PersistentReference<T>
{
    /// <summary>A live object as another object's record refers to it: written as its number.</summary>
    [Serializable, WrittenInPlace]
    public sealed class Reference : IBeforeSaved
    {
        public int PersistentIndex = -1;

        [NonSerialized] readonly T? _reference;

        public Reference(T? reference)
        {
            if (!reference.IsPresent()) return;
            _reference = reference;
            PersistentIndex = reference.PersistentIndex;
        }

        // The target's own record may have been made after this reference.
        void IBeforeSaved.OnBeforeSaved()
        {
            if (_reference is { } target) PersistentIndex = target.PersistentIndex;
        }

        public bool TryReturnInstance([NotNullWhen(true)] out T? instance) => TryReturnReference(PersistentIndex, out instance);

        public void Restore(Action<T> callback)
        {
            if (TryReturnInstance(out var instance)) callback(instance);
        }

        public static implicit operator Reference?(T? target) => target.IsPresent() ? new(target) : null;

        public static implicit operator T?(Reference? reference) => reference.TryReturn(out var instance) ? instance : null;
    }
}
