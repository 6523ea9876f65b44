using System.Runtime.InteropServices;

namespace Keel;

/// <summary>
/// Samples outside the collected heap: a piece of music takes a hundred megabytes while it is made. The game leaves so little
/// garbage that they would stay for the rest of the day.
/// </summary>
public sealed unsafe class SampleBuffer<T>(int length) : IDisposable where T : unmanaged
{
    T* _first = (T*)NativeMemory.AllocZeroed((nuint)length, (nuint)sizeof(T));

    public int Length => length;

    /// <summary>Not to be used once this is disposed.</summary>
    public Span<T> Span => _first == null ? throw new ObjectDisposedException(nameof(SampleBuffer<T>)) : new(_first, length);

    public void Dispose()
    {
        NativeMemory.Free(_first);
        _first = null;
    }
}
