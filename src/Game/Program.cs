namespace Quendrix;

static class Program
{
    static int Main() => 0;
}
