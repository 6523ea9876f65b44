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

    /// <summary>How much nearer or farther a thing may come before its form changes: what bobs on waves shan't flicker.</summary>
    const float Leeway = 0.07f;

    /// <summary>For a view that lasts: things keep their form as long as it nearly fits.</summary>
    public Detail? Continue(MeshRenderer renderer, in Bounds bounds, in View view)
    {
        var distance = Vector3.Distance(bounds.Center, view.Eye);
        var (form, shown) = (At(distance, renderer, view), renderer.ShownDetail);
        if (form == shown) return shown;
        var nearer = At(distance * (1 - Leeway), renderer, view);
        var farther = At(distance * (1 + Leeway), renderer, view);
        return nearer == shown || farther == shown ? shown : renderer.ShownDetail = form;
    }

    /// <summary>None for what is too small to be seen.</summary>
    public Detail? Choose(MeshRenderer renderer, in Bounds bounds, in View view) =>
        At(Vector3.Distance(bounds.Center, view.Eye), renderer, view);

    Detail? At(float distance, MeshRenderer renderer, in View view)
    {
        // Not that of the bounds, which changes while a leg or a flag swings.
        var ownSize = renderer.Size;
        if (ownSize < SmallestPart) return null;
        var size = MathF.Max(ownSize, renderer.SizeOfWhole);
        var pixelsPerMetre = view.PixelsPerMetre(distance);
        if (size * pixelsPerMetre < SkippedBelow) return null;
        if (Math.Clamp(LeastSize, size, MostEnlargement * size) * pixelsPerMetre < TinyBelow) return Detail.Tiny;
        // A head or a pot may have more triangles than one can see, however much its size was made to count.
        var pixels = ownSize * pixelsPerMetre;
        if (PixelsEach > 0 && pixels < TinyBelow && renderer.Forms!.Far.TriangleCount * PixelsEach > pixels * pixels)
            return Detail.Tiny;
        return distance < FullWithin ? Detail.Full : distance < LowWithin ? Detail.Low : Detail.Far;
    }
}
