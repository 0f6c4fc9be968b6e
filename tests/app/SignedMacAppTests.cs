/*
 * Builds a tiny app folder by hand, signs it with the repository's Python script and checks each
 * link of the seal. Program and BesideAnother make the binaries number by number, and Write puts
 * them under Contents. The seal is a chain: the list of files vouches for the library and the
 * content, and the signature of the main program, read through SignedDirectory and Hash, vouches
 * for the list and Info.plist.
 */
using System.Buffers.Binary;
using System.Diagnostics;
using System.Security.Cryptography;
using System.Text;
using System.Xml.Linq;
using Tests.Tables;

namespace Tests.App;

/// <summary>macOS calls a program damaged unless its signature vouches for all that is in it, as it is.</summary>
public sealed class SignedMacAppTests : IDisposable
{
    /// <summary>Where the programs of this test end, in their third page, and their signatures begin.</summary>
    const int end = 9008;

    /// <summary>Where a program says so.</summary>
    const int place = 32 + 72 + 72 + 8;

    readonly string folder = Directory.CreateTempSubdirectory("signed").FullName;

    public void Dispose() => Directory.Delete(folder, recursive: true);

    [PythonTheory]
    [InlineData(false)]
    [InlineData(true)]
    public void All_files_are_sealed(bool isForSeveralProcessors)
    {
        var info = "<plist><dict><key>CFBundleExecutable</key><string>Game</string>"
            + "<key>CFBundleIdentifier</key><string>our.game</string></dict></plist>";
        Write("Info.plist", Encoding.UTF8.GetBytes(info));
        Write("MacOS/Game", Program(type: 2));
        // SignedDirectory reads the library from its first byte, so in the second case the script
        // must have replaced the whole file by the one program that starts at byte 64 of it.
        Write("MacOS/libSea.dylib", isForSeveralProcessors ? BesideAnother(Program(type: 6)) : Program(type: 6));
        Write("Resources/content/sea.txt", "deep"u8.ToArray());
        Directory.CreateSymbolicLink(Path.Combine(folder, "Contents/MacOS/content"), "../Resources/content");

        using (var run = Process.Start("python3", [Path.Combine(Artifacts.Repository, "scripts/sign-mac-app.py"), folder]))
        {
            run.WaitForExit();
            Assert.Equal(0, run.ExitCode);
        }

        var list = Read("_CodeSignature/CodeResources");
        var files = Entry(XDocument.Parse(Encoding.UTF8.GetString(list)).Root!.Element("dict")!, "files2");
        // The link is one entry of its own and nothing is listed through it. The main program and
        // Info.plist are not in the list; the program's own signature covers them.
        Assert.Equal(["MacOS/content", "MacOS/libSea.dylib", "Resources/content/sea.txt"],
            files.Elements("key").Select(static key => key.Value).Order(StringComparer.Ordinal));
        Assert.Equal("../Resources/content", Entry(Entry(files, "MacOS/content"), "symlink").Value);
        Assert.Equal(SHA256.HashData("deep"u8), Data(Entry(Entry(files, "Resources/content/sea.txt"), "hash2")));

        var library = Entry(files, "MacOS/libSea.dylib");
        // The list knows a library by the SHA-256 of its signed directory, cut to 20 bytes.
        var hash = SHA256.HashData(SignedDirectory(Read("MacOS/libSea.dylib")))[..20];
        Assert.Equal(hash, Data(Entry(library, "cdhash")));
        Assert.Equal($"cdhash H\"{Convert.ToHexStringLower(hash)}\"", Entry(library, "requirement").Value);

        var directory = SignedDirectory(Read("MacOS/Game"));
        // Hashes at negative indexes lie before those of the pages: -1 is Info.plist, -3 the list.
        Assert.Equal(SHA256.HashData(Read("Info.plist")), Hash(directory, -1));
        Assert.Equal(SHA256.HashData(list), Hash(directory, -3));
    }

    void Write(string name, byte[] content)
    {
        var path = Path.Combine(folder, "Contents", name);
        Directory.CreateDirectory(Path.GetDirectoryName(path)!);
        File.WriteAllBytes(path, content);
    }

    byte[] Read(string name) => File.ReadAllBytes(Path.Combine(folder, "Contents", name));

    /// <summary>
    /// The value is the element right after its key. Single fails the test if a key is missing or
    /// there twice.
    /// </summary>
    static XElement Entry(XElement dictionary, string key) =>
        dictionary.Elements("key").Single(element => element.Value == key).ElementsAfterSelf().First();

    static byte[] Data(XElement element) => Convert.FromBase64String(element.Value);

    /// <summary>A program that does nothing, with an old signature of 100 bytes.</summary>
    static byte[] Program(uint type)
    {
        using var file = new MemoryStream();
        using var writer = new BinaryWriter(file);
        // Eight numbers make a head of 32 bytes. Two segments of 72 bytes follow, then four
        // numbers whose third, the start of the signature, lies at place = 184.
        foreach (var number in (uint[])[0xfeedfacf, 0x0100000c, 0, type, 3, 72 + 72 + 16, 0, 0]) writer.Write(number);
        Segment("__TEXT", 0, 4096);
        Segment("__LINKEDIT", 4096, end + 100 - 4096);
        foreach (var number in (uint[])[0x1d, 16, end, 100]) writer.Write(number);
        writer.Write(Enumerable.Range(0, end + 100 - (int)file.Length).Select(static i => (byte)(i * i >> 8)).ToArray());
        return file.ToArray();

        void Segment(string name, ulong start, ulong size)
        {
            writer.Write(0x19);
            writer.Write(72);
            writer.Write(Encoding.ASCII.GetBytes(name.PadRight(16, '\0')));
            foreach (var number in (ulong[])[start, size, start, size, 0, 0]) writer.Write(number);
        }
    }

    /// <summary>The same in one file with a program for other processors.</summary>
    static byte[] BesideAnother(byte[] program)
    {
        // Twelve numbers describe two programs, and the four zeros after them are the first one,
        // at byte 48. The real one follows at 64. All numbers are big-endian, hence the reversal.
        uint[] head = [0xcafebabe, 2, 0x01000007, 3, 48, 16, 0, 0x0100000c, 0, 64, (uint)program.Length, 0, 0, 0, 0, 0];
        return [.. head.SelectMany(static number => BitConverter.GetBytes(BinaryPrimitives.ReverseEndianness(number))), .. program];
    }

    /// <summary>The part of a program's signature that holds its hashes. Those of its pages have to be right.</summary>
    static byte[] SignedDirectory(byte[] program)
    {
        var (start, size) = (BitConverter.ToInt32(program, place), BitConverter.ToInt32(program, place + 4));
        Assert.Equal((end, program.Length), (start, start + size));
        Assert.Equal(program.Length - 4096, BitConverter.ToInt64(program, 32 + 72 + 48));    // the last segment goes on to the end
        // Numbers in the signature are big-endian, unlike those in the program around it. The
        // directory's offset stands 16 bytes in, its length 4 bytes into itself.
        var from = start + Number(program, start + 16);
        var directory = program[from..(from + Number(program, from + 4))];
        Assert.Equal(3, Number(directory, 28));
        // The hashes stop where the signature begins: the third page ends at 9008 and has 816
        // bytes.
        for (var page = 0; page < 3; page++)
            Assert.Equal(SHA256.HashData(program[(page * 4096)..Math.Min(end, (page + 1) * 4096)]), Hash(directory, page));
        return directory;
    }

    /// <param name="index">Of a page; or a negative number for what else is sealed.</param>
    static byte[] Hash(byte[] directory, int index) => directory.AsSpan(Number(directory, 16) + 32 * index, 32).ToArray();

    static int Number(byte[] bytes, int at) => BinaryPrimitives.ReadInt32BigEndian(bytes.AsSpan(at));
}
