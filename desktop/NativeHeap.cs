using System.Runtime.InteropServices;

namespace WrackleDesktop;

/// <summary>The memory of drivers, compilers and sounds, which the garbage collector knows nothing of.</summary>
sealed class NativeHeap
{
    /// <summary>By then the first frames have compiled their shaders, and the runtime most of their code.</summary>
    const int FramesAfterLoad = 150;

    /// <summary>From this size on, a block is taken from the system by itself, and goes back as soon as it is freed.</summary>
    const int LargeBlock = 128 * 1024;
    const int MmapThreshold = -3;

    int _framesLeft;

    /// <summary>Left to itself, Linux's C library raises that size whenever a large block is freed.</summary>
    public unsafe NativeHeap()
    {
        if (TryFind("mallopt", out var set)) ((delegate* unmanaged<int, int, int>)set)(MmapThreshold, LargeBlock);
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

    static bool TryFind(string function, out nint address) =>
        NativeLibrary.TryGetExport(NativeLibrary.GetMainProgramHandle(), function, out address);
}
