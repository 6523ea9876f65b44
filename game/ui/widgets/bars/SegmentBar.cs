/*
 * Draws a number as a row of pieces cloned from one prefab. SetValue adds pieces until there are
 * max, then hands each shown one to InitializeSegment before the derived class paints it as filled
 * or not.
 */
namespace WrackleGame;

/// <summary>A row of equal pieces, so many of them filled.</summary>
public abstract class SegmentBar<T> : UiElement where T : Component
{
    [Authored] T _segmentPrefab = null!;

    readonly List<T> _segments = [];

    public void SetValue(int value, int max)
    {
        while (_segments.Count < max) _segments.Add(_segmentPrefab.Instantiate(Transform));
        // Runs over the surplus too, which is hidden and kept: after a max of 5, a max of 3 hides
        // indices 3 and 4.
        for (var i = 0; i < _segments.Count; i++)
        {
            _segments[i].SceneObject.SetActive(i < max);
            if (i >= max) continue;
            InitializeSegment(_segments[i], i);
            if (i < value) SetActive(_segments[i]);
            else SetInactive(_segments[i]);
        }
    }

    protected virtual void InitializeSegment(T segment, int index) { }

    /// <summary>A filled one.</summary>
    protected abstract void SetActive(T segment);

    protected abstract void SetInactive(T segment);
}

public sealed class ImageSegmentBar : SegmentBar<Image>
{
    [Authored] Color _activeColor = Color.White, _inactiveColor = Color.White;

    protected override void SetActive(Image segment) => segment.Color = _activeColor;

    protected override void SetInactive(Image segment) => segment.Color = _inactiveColor;
}
