namespace WrackleDesktop;

/// <summary>Chooses the form in which a thing is drawn: the finer ones by distance, the tiny one by size on the screen.</summary>
/// <param name="TinyBelow">Pixels across, in a window 720 high.</param>
/// <param name="SkippedBelow">Likewise.</param>
/// <param name="PixelsEach">A small thing is drawn tiny when the square around it has fewer pixels for a triangle.</param>
/// <param name="SmallestPart">Metres across: a smaller mesh is skipped, however near it is and whatever it belongs to.</param>
readonly record struct LevelOfDetail(
    float FullWithin, float LowWithin, float TinyBelow = 36, float SkippedBelow = 2, float SmallestPart = 0,
    float PixelsEach = 0)
{
    /// <summary>
    /// Metres. A drifter loses more in his tiny form than a house of his size would, so he keeps a finer one longer.
    /// </summary>
    const float LeastSize = 6.5f;

    /// <summary>The goods on a shelf are no drifters: nothing counts as more than so many times its size.</summary>
    const float MostEnlargement = 3.5f;

    /// <summary>None for what is too small to be seen.</summary>
    public Detail? Choose(MeshRenderer renderer, in Bounds bounds, in View view)
    {
        if (bounds.Size.LengthSquared() < SmallestPart * SmallestPart) return null;
        var distance = Vector3.Distance(bounds.Center, view.Eye);
        var size = MathF.Max(bounds.Size.Length(), renderer.SizeOfWhole);
        var pixelsPerMetre = view.PixelsPerMetre(distance);
        if (size * pixelsPerMetre < SkippedBelow) return null;
        if (Math.Clamp(LeastSize, size, MostEnlargement * size) * pixelsPerMetre < TinyBelow) return Detail.Tiny;
        // A head or a pot may have more triangles than one can see, however much its size was made to count.
        var pixels = bounds.Size.Length() * pixelsPerMetre;
        if (PixelsEach > 0 && pixels < TinyBelow && renderer.Forms!.Far.TriangleCount * PixelsEach > pixels * pixels)
            return Detail.Tiny;
        return distance < FullWithin ? Detail.Full : distance < LowWithin ? Detail.Low : Detail.Far;
    }
}
