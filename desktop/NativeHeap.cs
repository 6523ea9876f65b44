using System.Runtime.InteropServices;

namespace WrackleDesktop;

/// <summary>The memory of drivers and compilers, which the garbage collector knows nothing of.</summary>
sealed class NativeHeap
{
    /// <summary>By then the first frames have compiled their shaders, and the runtime most of their code.</summary>
    const int FramesAfterLoad = 150;

    int _framesLeft;

    /// <summary>Call once a frame.</summary>
    public void Follow(bool isLoading)
    {
        if (isLoading) _framesLeft = FramesAfterLoad;
        else if (_framesLeft > 0 && --_framesLeft == 0) Trim();
    }

    /// <summary>Gives back to the system what was freed. Only Linux's C library needs to be told.</summary>
    static unsafe void Trim()
    {
        if (NativeLibrary.TryGetExport(NativeLibrary.GetMainProgramHandle(), "malloc_trim", out var trim))
            ((delegate* unmanaged<nuint, int>)trim)(0);
    }
}
