using System.Runtime.InteropServices;

namespace WrackleDesktop;

/// <summary>The memory of drivers, compilers and sounds, which the garbage collector knows nothing of.</summary>
sealed class NativeHeap
{
    /// <summary>By then the first frames have compiled their shaders, and the runtime most of their code.</summary>
    const int FramesAfterLoad = 150;

    // Linux's C library raises both by itself, up to where the room of a piece of music is never given back. Smaller, and each
    // frame asks the system anew for what the one before has returned.
    const int LargeBlock = 1 << 20, MostKept = 16 << 20;
    const int MmapThreshold = -3, TrimThreshold = -1;

    /// <summary>Freeing as much makes the library look whether there is anything to give back.</summary>
    const int NoticedBlock = 128 << 10;

    int _framesLeft;

    public NativeHeap()
    {
        Set(MmapThreshold, LargeBlock);
        Set(TrimThreshold, MostKept);
    }

    /// <summary>
    /// Gives back what a worker needed for a sound. Linux's C library has a heap for each thread, and <see cref="Trim"/> leaves
    /// the free end of all but the main one.
    /// </summary>
    public static unsafe void TrimOwn()
    {
        if (!Set(TrimThreshold, 0)) return;
        NativeMemory.Free(NativeMemory.Alloc(NoticedBlock));
        Set(TrimThreshold, MostKept);
    }

    /// <summary>Call once a frame.</summary>
    public void Follow(bool isLoading)
    {
        if (isLoading) _framesLeft = FramesAfterLoad;
        else if (_framesLeft > 0 && --_framesLeft == 0) Trim();
    }

    /// <summary>Gives back to the system what was freed. Only Linux's C library needs to be told.</summary>
    static unsafe void Trim()
    {
        if (TryFind("malloc_trim", out var trim)) ((delegate* unmanaged<nuint, int>)trim)(0);
    }

    static unsafe bool Set(int option, int value) =>
        TryFind("mallopt", out var set) && ((delegate* unmanaged<int, int, int>)set)(option, value) != 0;

    static bool TryFind(string function, out nint address) =>
        NativeLibrary.TryGetExport(NativeLibrary.GetMainProgramHandle(), function, out address);
}
